"""The tables of res/data, for the scripts that derive others from them."""
import functools
import json
from pathlib import Path


@functools.cache
def table(name):
    """The rows by their ids, as numbers: table("tank")[49]["attack"]."""
    text = next(Path(__file__).resolve().parent.parent.glob(f"res/data/*/{name}.json")).read_text(encoding="utf-8")
    return {int(key): row for key, row in json.loads(text).items()}
