"""Every movement there is: importing a module puts its clips into CLIPS."""
import bar  # noqa: F401
import blows  # noqa: F401
import evenings  # noqa: F401
import floor  # noqa: F401
import gaits  # noqa: F401
import guards  # noqa: F401
import hands  # noqa: F401
import hits  # noqa: F401
import idles  # noqa: F401
import jumps  # noqa: F401
import reactions  # noqa: F401
import steps  # noqa: F401
import taunts  # noqa: F401
from clips import CLIPS  # noqa: F401
