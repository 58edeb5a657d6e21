"""What lost-answer, lying-server and killed-purchases share: they play drives in ever new ways until their time is up, and
name the faults that this brings to light. They run in the project's root, once it is built."""
import argparse
import concurrent.futures
import glob
import os
import random
import re
import signal
import subprocess
import sys
import time
from pathlib import Path

BUILD = os.environ.setdefault("BUILD", "build/release")
faults = {}  # each with a command that shows it again


def parser_of(tool, seconds):
    parser = argparse.ArgumentParser(description=tool, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("--seconds", type=float, default=seconds, help="after which nothing new begins (%(default)s)")
    parser.add_argument("--jobs", type=int, default=3, help="how many play at once")
    parser.add_argument("--seed", type=int, default=random.randrange(10**9), help="the same one does the same again")
    return parser


def drives_of(names):
    """The drives of these names, or of these features. Those that play another program than the game are left out."""
    for name in names:
        found = [name] if os.path.isfile(name) else glob.glob(os.path.normpath(f"tests/drives/{name}/**/*.drive"), recursive=True)
        yield from [drive for drive in sorted(found) if not told(drive, "program")] or sys.exit(f"there are no drives of {name}")


def told(drive, what):
    found = re.search(rf"^# {what}: *(\S+)", Path(drive).read_text(), re.M)
    return found and found[1]


def lines_of(file):
    """The lines of a drive and those it includes, each with the file in which it stands."""
    for line in Path(file).read_text().splitlines():
        if included := re.match(r"\s*include\s+(\S+)", line):
            yield from lines_of(Path(file).parent / included[1])
        else:
            yield re.sub(r"\binclude (\S+)$", lambda name: f"include {Path(file).parent.resolve() / name[1]}", line), file


def start(folder, lines, *switches, **output):
    """Starts the game, which these lines play on the folder's device and in its world."""
    drive = folder / "played.drive"
    drive.write_text("\n".join(lines) + "\n")
    return subprocess.Popen(["tools/play", "--offscreen", *switches, "--drive", drive, "--data", folder / "device"],
                            env=os.environ | {"WORLD": f"{folder}/world.json"}, stdin=subprocess.DEVNULL,
                            stderr=subprocess.STDOUT, **output)


def hunt(attempt, cases, options):
    """Tries the cases, several at once, until the time is up. Returns what came of each."""
    end, cases, results = time.monotonic() + options.seconds, iter(cases), []

    def work():
        while time.monotonic() < end and (case := next(cases, None)) is not None:
            results.append(attempt(case))

    signal.signal(signal.SIGINT, signal.SIG_DFL)  # Ctrl-C ends the program at once, or the jobs would play on
    with concurrent.futures.ThreadPoolExecutor(options.jobs) as pool:
        for job in [pool.submit(work) for _ in range(options.jobs)]:
            job.result()
    return results


def report(fault, way):
    if fault not in faults:
        faults[fault] = way
        print(f"{fault}\n    {way}", flush=True)


def end(done, what):
    """Ends the program. It fails if there were faults, or if nothing was done, for then no fault could show."""
    print(f"{done} {what}, {len(faults)} faults" + ("" if done else ": this has tried nothing"))
    sys.exit(1 if faults or not done else 0)
