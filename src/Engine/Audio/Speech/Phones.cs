namespace LastOrders.Engine;

internal enum PhoneKind { Other, Vowel, Stop }

/// <summary>
/// One steady stretch of a spoken sound: three resonances of the mouth, how much voice, breath and hiss drives them, and what
/// the lips do.
/// </summary>
internal sealed record Phone(
    double F1, double F2, double F3, double Voice, double Breath, double Hiss, double HissAt, double HissWidth,
    double Milliseconds, double Jaw, double Lips, double Nose = 0, PhoneKind Kind = PhoneKind.Other);

/// <summary>The sounds of English by their ARPAbet names. Lips: 1 is round, −1 wide.</summary>
internal static class Phones
{
    private static readonly Dictionary<string, Phone[]> Table = new()
    {
        ["IY"] = [Vowel(280, 2250, 3000, 120, 0.2, -0.8)],
        ["IH"] = [Vowel(400, 1950, 2550, 85, 0.3, -0.4)],
        ["EH"] = [Vowel(540, 1820, 2480, 105, 0.5, -0.3)],
        ["AE"] = [Vowel(670, 1700, 2410, 140, 0.75, -0.4)],
        ["AH"] = [Vowel(630, 1200, 2390, 85, 0.5, 0)],
        ["AA"] = [Vowel(740, 1100, 2440, 140, 0.95, 0)],
        ["AO"] = [Vowel(580, 860, 2410, 140, 0.7, 0.6)],
        ["UH"] = [Vowel(450, 1030, 2240, 85, 0.3, 0.6)],
        ["UW"] = [Vowel(310, 880, 2240, 125, 0.2, 1)],
        ["ER"] = [Vowel(490, 1350, 1700, 125, 0.35, 0.35)],
        ["EY"] = [Vowel(490, 1850, 2500, 85, 0.5, -0.4), Glide(330, 2200, 2800, 75, 0.25, -0.8)],
        ["AY"] = [Vowel(740, 1150, 2450, 105, 0.95, 0), Glide(380, 2050, 2600, 75, 0.3, -0.7)],
        ["OW"] = [Vowel(530, 980, 2400, 85, 0.55, 0.5), Glide(370, 800, 2300, 75, 0.25, 1)],
        ["AW"] = [Vowel(740, 1250, 2450, 105, 0.95, 0), Glide(400, 850, 2300, 75, 0.3, 1)],
        ["OY"] = [Vowel(550, 850, 2400, 95, 0.6, 0.8), Glide(380, 2000, 2550, 75, 0.3, -0.5)],
        ["M"] = [Voiced(260, 1050, 2200, 0.55, 70, 0, 0.1, nose: 1)],
        ["N"] = [Voiced(260, 1500, 2500, 0.55, 65, 0.15, 0, nose: 1)],
        ["NG"] = [Voiced(260, 2000, 2700, 0.55, 75, 0.2, 0, nose: 1)],
        ["L"] = [Voiced(360, 1150, 2700, 0.7, 60, 0.3, 0)],
        ["R"] = [Voiced(350, 1150, 1550, 0.7, 65, 0.25, 0.5)],
        ["W"] = [Voiced(300, 650, 2200, 0.65, 60, 0.1, 1)],
        ["Y"] = [Voiced(270, 2250, 3000, 0.65, 55, 0.15, -0.8)],
        ["HH"] = [new(500, 1500, 2500, 0, 0.55, 0, 0, 0, 65, 0.4, 0)],
        ["S"] = [Hiss(320, 1600, 2600, 0, 0.55, 6300, 1700, 100, 0.1, -0.3)],
        ["Z"] = [Hiss(300, 1600, 2600, 0.45, 0.30, 6300, 1700, 75, 0.1, -0.3)],
        ["SH"] = [Hiss(320, 1800, 2500, 0, 0.6, 2900, 1300, 105, 0.15, 0.6)],
        ["ZH"] = [Hiss(300, 1800, 2500, 0.45, 0.35, 2900, 1300, 75, 0.15, 0.6)],
        ["F"] = [Hiss(330, 1100, 2200, 0, 0.13, 5200, 6000, 90, 0.08, -0.2)],
        ["V"] = [Hiss(300, 1100, 2200, 0.5, 0.07, 5200, 6000, 60, 0.08, -0.2)],
        ["TH"] = [Hiss(330, 1350, 2600, 0, 0.11, 5800, 5000, 85, 0.2, 0)],
        ["DH"] = [Hiss(290, 1350, 2600, 0.5, 0.05, 5800, 5000, 45, 0.2, 0)],
        ["P"] = [Closed(300, 850, 2200, 65, 0), new(350, 900, 2200, 0, 0.1, 0.30, 900, 1500, 9, 0.1, 0), Puff(450, 1100, 2300, 0.40, 32)],
        ["T"] = [Closed(300, 1750, 2650, 55, 0.1), new(350, 1750, 2650, 0, 0.1, 0.60, 4300, 2600, 12, 0.15, 0), Puff(450, 1700, 2600, 0.36, 34)],
        ["K"] = [Closed(300, 1900, 2300, 60, 0.2), new(350, 1900, 2300, 0, 0.1, 0.60, 1900, 900, 17, 0.25, 0), Puff(450, 1800, 2400, 0.40, 36)],
        ["B"] = [Closed(230, 800, 2200, 60, 0, voice: 0.22), new(300, 850, 2200, 0.4, 0, 0.20, 800, 1500, 7, 0.1, 0)],
        ["D"] = [Closed(230, 1750, 2650, 50, 0.1, voice: 0.22), new(300, 1750, 2650, 0.4, 0, 0.35, 4000, 2600, 8, 0.15, 0)],
        ["G"] = [Closed(230, 1950, 2350, 55, 0.2, voice: 0.22), new(300, 1950, 2350, 0.4, 0, 0.35, 1950, 900, 12, 0.25, 0)],
        ["CH"] = [Closed(300, 1800, 2500, 50, 0.1, lips: 0.5), Hiss(320, 1800, 2500, 0, 0.65, 3000, 1400, 75, 0.15, 0.6)],
        ["JH"] = [Closed(240, 1800, 2500, 45, 0.1, voice: 0.2, lips: 0.5), Hiss(300, 1800, 2500, 0.4, 0.4, 3000, 1400, 50, 0.15, 0.6)],
        ["_"] = [new(500, 1500, 2500, 0, 0, 0, 0, 0, 150, 0.05, 0)],
    };

    /// <summary>The stretches of one sound; a digit behind the name only marks its stress.</summary>
    public static Phone[] Of(string name) => Table.TryGetValue(name.TrimEnd('0', '1', '2'), out var phones)
        ? phones : throw new ArgumentException($"'{name}' is no ARPAbet sound.");

    private static Phone Vowel(double f1, double f2, double f3, double ms, double jaw, double lips) =>
        new(f1, f2, f3, 1, 0, 0, 0, 0, ms, jaw, lips, Kind: PhoneKind.Vowel);

    private static Phone Glide(double f1, double f2, double f3, double ms, double jaw, double lips) =>
        new(f1, f2, f3, 1, 0, 0, 0, 0, ms, jaw, lips);

    private static Phone Voiced(double f1, double f2, double f3, double voice, double ms, double jaw, double lips, double nose = 0) =>
        new(f1, f2, f3, voice, 0, 0, 0, 0, ms, jaw, lips, nose);

    private static Phone Hiss(double f1, double f2, double f3, double voice, double hiss, double at, double width, double ms, double jaw, double lips) =>
        new(f1, f2, f3, voice, 0, hiss, at, width, ms, jaw, lips);

    private static Phone Closed(double f1, double f2, double f3, double ms, double jaw, double voice = 0, double lips = 0) =>
        new(f1, f2, f3, voice, 0, 0, 0, 0, ms, jaw, lips, Kind: PhoneKind.Stop);

    private static Phone Puff(double f1, double f2, double f3, double breath, double ms) => new(f1, f2, f3, 0, breath, 0, 0, 0, ms, 0.3, 0);
}
