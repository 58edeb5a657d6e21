#include "core/BaseEntity.h"

BaseProperty::BaseProperty(BaseEntity* record, const char* name) : name_(name) { record->properties_.push_back(this); }

BaseProperty* BaseEntity::property(std::string_view name) const {
  for (BaseProperty* property : properties_)
    if (name == property->name()) return property;
  return nullptr;
}

void BaseEntity::updateAll(const Value& data) {
  for (BaseProperty* property : properties_)
    if (const Value& value = data[property->name()]; property->isBound() && value.exists()) property->read(value);
}

void BaseEntity::bindAll(const Value& data) {
  for (BaseProperty* property : properties_)
    if (const Value& value = data[property->name()]; value.exists()) property->read(value);
}
