namespace LastOrders.Tests;

/// <summary>The text files that say how strong muscles are and how somebody keeps his balance.</summary>
public class ControllerFileTests
{
    [Theory]
    [InlineData("player")]
    [InlineData("patron")]
    [InlineData("drunk")]
    [InlineData("boss")]
    public void WhatWeShipIsComplete(string name)
    {
        var data = Read(Resources.ReadText($"controllers/{name}.txt"));
        Assert.Equal(Enum.GetValues<BipedalActions>().Length, data.getStateCount());
        for (int i = 0; i < data.getStateCount(); i++)
        {
            var state = data.getState(i)!;
            Assert.Equal(state.isManual ? (int)BipedalActions.fall_down : i == (int)BipedalActions.hurt ? (int)BipedalActions.hurtEnd : i,
                state.nextStateIndex);
            Assert.True(state.stateTime > 0);
            Assert.Equal(16, state.sTraj.Count);
            Assert.All(state.sTraj, static j => Assert.True(j.jointName == "root" || j.leftStanceIndex >= 0 && j.rightStanceIndex >= 0, j.jointName));
        }
        Assert.All(data.getState((int)BipedalActions.fall_down)!.sTraj, static j => Assert.Equal(0, j.pinWeight));
    }

    /// <summary>What a line means depends on words that begin alike, on blanks and on the block it stands in.</summary>
    [Theory]
    [InlineData("time 0.5\ndoubleStanceMode True", "0.5 False -1")]
    [InlineData("  # time 3\nnextState 3\ndoubleStanceMode true", "0 True 50")]
    [InlineData("nextState -1\nunheardOf 7\ntime 2e-1 9", "0.2 False -1")]
    [InlineData("trajectory SWING_Hip\njointKp 5\ntime 9\n/trajectory\ntime 1", "1 False -1")]
    public void LinesOfAState(string lines, string expected)
    {
        var data = new SimBodyData();
        for (int i = 0; i < 47; i++) data.addState(new SimBodyConState());
        data.loadFromFile($"ConState 0\n{lines}\n/ConState\n");
        var state = data.getState(47)!;
        Assert.Equal(expected, FormattableString.Invariant($"{state.stateTime} {state.doubleStanceMode} {state.nextStateIndex}"));
    }

    [Fact]
    public void ALineThatIsTooLongEndsItsBlock()
    {
        string tooLong = "#" + new string('-', 195);
        var state = Read($"ConState 0\ntrajectory SWING_Hip\n{tooLong}\ntime 2\n/ConState").getState(0)!;
        Assert.Equal(2, state.stateTime);
    }

    [Theory]
    [InlineData("time", "file.txt:2")]
    [InlineData("description x\ntime\t3", "file.txt:3")]
    [InlineData("dTrajX\n0 1\n\n/dTrajX", "file.txt:4")]
    public void AMistakeIsNamedByItsPlace(string lines, string place) =>
        Assert.Contains(place, Assert.Throws<InvalidDataException>(() => Read("ConState 0\n" + lines)).Message);

    [Fact]
    public void WhatIsWrittenReadsTheSame()
    {
        const string feedback = "feedback linear\ncdNeg 4\ncd 2.5\nfeedbackProjectionAxis 0 0 2\n/feedback";
        var first = Read("ConState 0\nstateStance reverse\nbelenceError 0.35\ntrajectory STANCE_Knee\npinWeight 0.25\ncomponent\n"
            + $"offset 7\nbaseTrajectory\n1 5\n0 3\n/baseTrajectory\n{feedback}\n/component\n/trajectory\nIKPosition Head\nbasePosition\n0 1 2 "
            + $"3\n/basePosition\n/IKPosition\n/ConState");
        string file = Path.GetTempFileName();
        first.writeToFile(file, "");
        string written = File.ReadAllText(file);
        Read(written).writeToFile(file, "");
        Assert.Equal(written, File.ReadAllText(file));

        var knee = Read(written).getState(0)!.getTrajectory("STANCE_Knee")!;
        Assert.Equal((9, 10), (knee.leftStanceIndex, knee.rightStanceIndex));
        var bend = knee.components[0];
        Assert.Equal((3, 2.5f, Vector3.UnitZ), (bend.baseTraj.getKnotValue(0), bend.bFeedback!.cd, bend.bFeedback.feedbackProjectionAxis));
        File.Delete(file);
    }

    [Theory]
    [InlineData("0 0, 1 10", 0.25f, 2.5f, 2.03125f)]
    [InlineData("0 0, 1 10, 2 0", 0.5f, 5, 5.625f)]
    [InlineData("2 4", 9, 4, 4)]
    [InlineData("1 5, 0 3, 0.5 1, 0.5 8", 0.5f, 8, 8)]
    public void CurvesPassThroughTheirKnots(string knots, float at, float straight, float round)
    {
        var curve = new GenericTrajectory<float>();
        foreach (string knot in knots.Split(", ")) curve.addKnot(float.Parse(knot.Split(' ')[0]), float.Parse(knot.Split(' ')[1]));
        Assert.Equal(straight, curve.evaluate_linear(at), 4);
        Assert.Equal(round, curve.evaluate_catmull_rom(at), 4);
    }

    private static SimBodyData Read(string text)
    {
        var data = new SimBodyData();
        data.loadFromFile(text, "file.txt");
        return data;
    }
}
