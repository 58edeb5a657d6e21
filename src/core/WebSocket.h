// The one push connection, to the chat server of the chosen game server. What happens on it comes as events. When the
// connection breaks or can't be opened, it is tried anew every ten seconds.
//
//   dru.webSocket->connect(district.socket_host, district.socket_port);
#pragma once
#include <memory>
#include <string>

#include "base/Value.h"
#include "engine/Timetable.h"

class SocketLine;
class Switchboard;

class WebSocket {
 public:
  static constexpr char EVENT_OPEN[] = "WEBSOCKET_EVENT_OPEN";
  static constexpr char EVENT_MESSAGE[] = "WEBSOCKET_EVENT_MESSAGE";  // carries the text that arrived
  static constexpr char EVENT_CLOSE[] = "WEBSOCKET_EVENT_CLOSE";      // once for each EVENT_OPEN, whoever closed it
  static constexpr char EVENT_ERROR[] = "WEBSOCKET_EVENT_ERROR";      // the connection could not be opened

  explicit WebSocket(Switchboard& switchboard);
  ~WebSocket();

  void connect(const std::string& host, const std::string& port);  // closes the present connection first
  void send(const Value& params);                                  // does nothing while there is no connection
  void close();                                                    // closes the connection and doesn't try again

 private:
  void open();
  void retry();

  Switchboard& switchboard_;
  std::string host_, port_;
  std::unique_ptr<SocketLine> line_;
  bool isOpen_ = false;
  Timetable::Handle retrying_;
  Life life_;
};
