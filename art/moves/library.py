"""Every movement there is. Importing the modules fills CLIPS."""
import bar
import blows
import floor
import gaits
import hands
import hits
import idles
import reactions
import steps
import taunts
from clips import CLIPS, copy

# The player's own names for blows: one for each way to swing the mouse, and the two that throw.
for new, old in dict(fp_off_punch_l_upper='PunchUppercutL', fp_off_punch_r_upper='PunchUppercutR', fp_off_punch_l_down='DoubleSmash', fp_off_punch_r_down='Haymaker',
                     fp_off_punch_l_hook='1a_off_punch_l_hook', fp_off_punch_r_hook='PunchHookR', fp_off_punch_l_jab='PunchJabL', fp_off_punch_r_jab='PunchCrossR').items():
    copy(old, new)
