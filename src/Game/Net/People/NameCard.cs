namespace LastOrders;

/// <summary>Says above a friend's head who he is.</summary>
public sealed class NameCard : Component
{
    private const float AboveEyes = 1.15f, Farthest = 30, Nearest = 2.5f; // units
    private const float LetterHeight = 0.26f;

    private readonly PlayerBip friend;
    private readonly TextView text;

    public NameCard(PlayerBip friend, string name)
    {
        this.friend = friend;
        text = new TextView { Text = name, size = new(5, LetterHeight * 1.4f), height = LetterHeight, colour = new(0.7f, 0.9f, 1, 0.9f) };
    }

    protected override void OnCreated() => Object.Add(text);

    protected override void OnLateFrame()
    {
        if (Camera.Main.OrNull()?.Object is not { } eye || !friend.Exists()) return;
        var place = friend.getPlayerHeadPosition() + Vector3.UnitY * AboveEyes;
        text.Enabled = !friend.isFallDown && Vector3.Distance(place, eye.Position) is > Nearest and < Farthest;
        Object.SetPose(place, eye.Rotation);
    }
}
