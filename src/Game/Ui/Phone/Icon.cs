namespace LastOrders;

/// <summary>The drawings among the phone's letters, in the order in which art/type/icons.py draws them: it writes this file.</summary>
public enum Icon
{
    None, Bell, Mates, Hanger, Gear, Speaker, Palette, Taxi, Trophy, Lock, Tick, Next, Back, Cross, Globe, Trash, Fist, Shield, Potion,
    Bat, Endless, Turn, Hold, Mic, Beads, Gem, Watch, Plaster, Anchor, Dice, Ruler, Pint, Mug, Star, Heart, Person, Bubble, Play, Music,
    Voice,
}
