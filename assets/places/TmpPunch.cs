using LastOrders.Engine;
namespace LastOrders.Tests.Patrons;
public sealed class TmpPunch
{
    [Fact]
    public void Punch()
    {
        using var w = new StreamWriter("/tmp/punch.txt");
        Log.Writer = (l, t) => w.WriteLine(t.Length > 400 ? t[..400] : t);
        foreach (var clip in new[] { "1a_off_punch_l_hook", "PunchCrossR", "PunchHookR", "PunchUppercutR", "BackhandR", "DoubleSmash", "HeadButt", "KickFrontR", "Haymaker", "FlyingPunchR" })
        foreach (float from in clip is "Haymaker" or "FlyingPunchR" ? new[] { 4.2f, 5.8f } : new[] { 2f, 3f, 3.9f })
        {
            using var night = Night.In(GameScene.ModernBar, 7);
            night.Run(1);
            var p = night.Manager.playerBip!;
            night.Manager.transferPlayerPosition(new Vector3(-2, 0, 0), Quaternion.Identity, true);
            night.Run(0.3);
            night.Manager.StartCombat();
            var e = night.Manager.getEnemyWithID(0)!;
            night.Manager.MakeEnemyAggressive(e);
            night.Run(0.1);
            e.EndWalkToAim(); e.StopCombatWalk(); e.agent!.ResetPath();
            var head = p.getPlayerHeadPosition();
            e.setRootPosition(new Vector3(head.X + from, 0, head.Z), Quaternion.Identity);
            e.difficulty = 0; e.Threatening = [];
            night.Run(0.35);
            var m = Movements.All[clip];
            var tip = m.Tip;
            e.startPunch(Array.Find(e.Offense, a => a.name == clip) ?? new AIAnimation(clip, 1, tip == "lHand" ? PunchBody.leftHand : tip == "rHand" ? PunchBody.rightHand : tip == "head" ? PunchBody.head : PunchBody.rightFoot), true);
            float down = -1; string atImpact = "";
            for (int f = 0; f < 90; f++)
            {
                night.World.RunFrames(1);
                float t = f / 72f;
                float D(Vector3 v) => Vector3.Distance(v with { Y = 0 }, head with { Y = 0 });
                if (atImpact == "" && t >= m.ImpactSeconds) atImpact = $"walker {D(e.animator!.Object.Position):0.00} pelvis {D(e.GetRootPosition()):0.00} torso {D(e.getBodyByName("torso")!.Object.Position):0.00} tip {Vector3.Distance(e.getBodyByName(tip)!.Object.Position, head):0.00} bone {Vector3.Distance(e.animator.Bone(tip).Position, head):0.00}";
                if (p.isFallDown && down < 0) { down = t; break; }
            }
            w.WriteLine($"{clip} from {from} impact {m.ImpactSeconds:0.00} reach {m.Reach} way {m.WayAt(m.ImpactSeconds, e.animator!.Skeleton.Hips).Z:0.00} down {down:0.00} | {atImpact}");
        }
    }
}
