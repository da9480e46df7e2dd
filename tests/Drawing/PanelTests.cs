namespace LastOrders.Tests;

public sealed class PanelTests : IDisposable
{
    private readonly World world = new();
    private readonly Pointer pointer = new();

    public PanelTests()
    {
        Scenes.Register(new SceneEntry("here", static _ => { }));
        Scenes.Load("here");
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void AButtonCountsAPressThatBeginsAndEndsOnIt()
    {
        int clicks = 0;
        var button = new Button { size = new(2, 1) };
        button.Clicked.Add(() => clicks++);
        Scenes.Add(new SceneObject("button", button) { LocalPosition = new(0, 0, 5) });

        Aim(0, false, true, false);
        Assert.Equal(1, clicks);

        Assert.True(At(0, true));
        Assert.True(At(3, true), "the press belongs to the button until it ends");
        Assert.False(At(3, false));
        Aim(3, true);       // pressed beside it, then pulled over it
        Aim(0, true, false);
        Assert.Equal(1, clicks);

        button.IsLocked = true;
        Aim(0, true, false);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void ASliderFollowsThePointerAndTellsItsListenersOnly()
    {
        List<float> told = [];
        var slider = new Slider { size = new(4, 1), low = 100, high = 200 };
        slider.Changed.Add(told.Add);
        Scenes.Add(new SceneObject("slider", slider) { LocalPosition = new(0, 0, 5) });

        slider.Value = 130;
        Assert.Empty(told);
        Aim(-1, true);
        Aim(1, true);
        Aim(1, false);
        Assert.Equal([125, 175], told.Select(static v => (int)MathF.Round(v)));
        Assert.Equal(175, slider.Value, 0.1f);
    }

    [Fact]
    public void OfTwoButtonsTheNearerOneIsPressed()
    {
        List<string> clicked = [];
        foreach (var (name, distance) in new[] { ("far", 6f), ("near", 4f), ("behind", -3f) })
        {
            var button = new Button();
            button.Clicked.Add(() => clicked.Add(name));
            Scenes.Add(new SceneObject(name, button) { LocalPosition = new(0, 0, distance) });
        }
        Aim(0, true, false);
        Assert.Equal(["near"], clicked);
    }

    [Theory]
    [InlineData(0, 2, true)]
    [InlineData(0.5f, 1, true)]
    [InlineData(0.6f, 1, false)]
    [InlineData(0, 2.1f, false)]
    public void WhatHangsOverAnEdgeIsSeen(float right, float wide, bool fits)
    {
        PanelPart board = new PictureView { size = new(2, 1) }, card = new PictureView { size = new(wide, 1) };
        var thing = Scenes.Add(new SceneObject("board", board) { LocalPosition = new(3, 1, 2), LocalScale = new(0.5f) });
        thing.Add(new SceneObject("card", card) { LocalPosition = new(right, 0, -0.1f) });
        Assert.Equal(fits, board.FullyContains(card));
    }

    [Fact]
    public void LongTextsBreakAndShrinkUntilTheyFit()
    {
        var face = Typeface.Plain;
        var room = new Vector2(3, 0.6f);
        foreach (string text in (string[])["Go on", "Kameraschwankungen abschalten, falls einem schlecht wird", "カメラの揺れを止めることができます、気分が悪くなったら"])
            foreach (var letter in TextLayout.Arrange(face, text, 0.25f, Align.Left, room))
            {
                Assert.InRange(letter.Corner.X, -room.X / 2 - 0.1f, room.X / 2 + 0.1f);
                Assert.InRange(letter.Corner.Y, -room.Y / 2 - 0.1f, room.Y / 2 + 0.1f);
            }
    }

    [Fact]
    public void NoLineBeginsWithAColon()
    {
        var face = Typeface.Plain;
        var room = new Vector2(TextLayout.Width(face, "relâcher ", 0.25f) + 0.01f, 2);
        var letters = TextLayout.Arrange(face, "Puis relâcher : lancer", 0.25f, Align.Left, room);
        var colon = face.Get(':');
        Assert.NotInRange(letters.Single(letter => letter.Glyph == colon).Corner.X, -room.X / 2, -room.X / 2 + 0.1f);
    }

    private void Aim(float x, params bool[] pressed)
    {
        foreach (bool press in pressed) At(x, press);
    }

    private bool At(float x, bool pressed) => pointer.Aim(new Vector3(x, 0, 0), Vector3.UnitZ, pressed);
}
