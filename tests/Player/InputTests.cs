/*
 * Checks the way from raw key, pad and tracked-hand input to what the game reads, and the file in
 * which keys can be changed. Input is set first and read only after the world has run a frame. The
 * tests of the key file need no world: they feed lines to a DeskKeys and look at its bindings, its
 * text or the warnings caught meanwhile.
 */
namespace LastOrders.Tests;

public class InputTests
{
    [Fact]
    public void NoTapIsTooShort()
    {
        using var world = new World();
        int downs = 0, ups = 0;
        // All three taps end before the first frame. WentDown can count only once a frame, so
        // three downs mean that the taps were kept and spread over several frames; ten leave room
        // for that.
        for (int i = 0; i < 3; i++)
        {
            Input.Press(Key.E);
            Input.Release(Key.E);
        }
        for (int frame = 0; frame < 10; frame++)
        {
            world.RunFrames();
            if (Input.WentDown(Key.E)) downs++;
            if (Input.WentUp(Key.E)) ups++;
        }
        Assert.Equal((3, 3, false), (downs, ups, Input.IsHeld(Key.E)));
    }

    [Fact]
    public void NothingStaysPressedWhenTheWindowLosesTheFocus()
    {
        using var world = new World();
        Input.Press(Key.W);
        Input.SetAxis(PadAxis.LeftY, 1);
        world.RunFrames();
        Input.ReleaseAll();
        world.RunFrames();
        Assert.Equal((false, 0f), (Input.IsHeld(Key.W), Input.Axis(PadAxis.LeftY)));
    }

    [Fact]
    public void TheSecondOfGripAndTriggerNeitherTakesNorDrops()
    {
        Resources.Offer("SettingsManager", static () => new SettingsManager());
        using var world = new World();
        Scenes.Add(new SceneObject("input", new InputManager()));
        var hand = TrackedDevice.Current.Right;
        // Runs one frame with these values. Down and up are asked before held, so a frame in which
        // a grab begins reads as "down".
        string Frame(float trigger, float grip)
        {
            (hand.IndexTrigger, hand.Grip) = (trigger, grip);
            world.RunFrames();
            return InputManager.GrabDown(0) ? "down" : InputManager.GrabUp(0) ? "up" : InputManager.GrabPressed(0) ? "held" : "";
        }

        // The trigger takes in the second frame; the grip then joins and leaves while the trigger
        // stays pressed, which must read as "held" throughout. Only when both are at rest comes
        // "up", and only once.
        string[] seen = [Frame(0, 0.8f), Frame(1, 0), Frame(1, 1), Frame(1, 0), Frame(0, 0), Frame(0, 0)];
        // Stands before the assertion so that a failed comparison can't skip it.
        Content.Tuning.Offer();
        Assert.Equal(["", "down", "held", "held", "up", ""], seen); // exactly 0.8 of the grip is not pressed yet
    }

    [Theory]
    [InlineData("Guard = F, PadUp", Key.F, true)]
    [InlineData("guard = mouseMiddle # with the thumb", Key.MouseMiddle, true)]
    [InlineData("Guard = Spaec", Key.Space, false)]
    [InlineData("Block = F", Key.Space, false)]
    [InlineData("Guard", Key.Space, false)]
    public void KeysCanBeChangedInAFile(string line, Key guard, bool understood)
    {
        using var silence = new Silence();
        var keys = new DeskKeys();
        keys.Read(["# mine", "", line], "controls.txt");
        // Names are read regardless of case, and a remark may follow the keys. A misspelt key, an
        // unknown action or a missing equals sign leaves Guard on Space.
        Assert.Contains(guard, keys[DeskAction.Guard]);
        // The tested line is the third, after a remark and an empty line, so the warning must
        // count those too.
        Assert.Equal(understood ? 0 : 1, silence.Warnings.Count(static said => said.Contains("controls.txt:3")));
    }

    [Theory]
    [InlineData(Key.W, "Enter", "Tab")]
    [InlineData(Key.PadSouth, "Y", "Start")]
    public void BoardsNameTheButtonsOfWhatIsPlayedWith(Key pressed, string exit, string again)
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
        // Starting on the pad makes the keyboard case a real change of device: the names must
        // follow the latest key.
        night.Tap(Key.PadSouth, then: 0.1);
        night.Tap(pressed, then: 0.1);
        Assert.Equal((exit, again), (InputManager.NameOfTrigger(), InputManager.NameOfMenu()));
    }

    [Fact]
    public void ScribblesInTheKeysAreNoFlood()
    {
        using var silence = new Silence();
        // The characters run from 0 to 39: control characters first, then space to apostrophe, the
        // remark sign among them. Warnings must stop at four, be cut short and print none of the
        // control characters.
        new DeskKeys().Read([.. Enumerable.Range(0, 500).Select(static i => new string((char)(i % 40), 5000) + "x")], "controls.txt");
        Assert.Equal(4, silence.Warnings.Count);
        Assert.All(silence.Warnings, static line => Assert.True(line.Length < 200 && !line.Any(char.IsControl)));
    }

    [Fact]
    public void TheFirstFileOfKeysSaysWhatTheyAre()
    {
        var keys = new DeskKeys();
        keys.Read(["Guard = F", "MouseSpeed = 0.005"], "");
        var again = new DeskKeys();
        again.Read(keys.ToString().Split('\n'), "");
        Assert.Equal(keys.ToString(), again.ToString());
        // Equal texts alone would also come from a speed that was lost both times.
        Assert.Equal(0.005f, again.MouseSpeed);
    }
}
