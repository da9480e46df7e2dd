using LastOrders.Engine;
using LastOrders.Content;
namespace LastOrders.Tests.Patrons;
public sealed class TmpStand
{
    [Fact]
    public void Stand()
    {
        using var w = new StreamWriter("/tmp/stand.txt");
        foreach (var kind in new[] { "origin", "moved", "turned", "bar" })
        {
            using var world = new World(1);
            Preferences.Open(null);
            SceneTable.Register();
            Scenes.Add(new SceneObject("floor", new BoxCollider { Size = new(40, 1, 40), Center = new(0, -0.5f, 0) }) { Layer = Layers.Scene, Tag = "ground" });
            Scenes.Add(new SceneObject("gm", new GameManager()));
            SceneObject top;
            Bipedal bip;
            bip = Figure.Build<Bipedal>("Otis"); top = bip.Object.Root;
            if (kind == "bar") { var m = Engine.Model.Load("places/SP_ModernBar.glb").Build(); Scenes.Add(m); }
            top.SetPose(kind == "origin" ? default : new(-5.25f, 0, 6.06f), Quaternion.CreateFromAxisAngle(Vector3.UnitY, kind == "turned" ? 1.2f : 0));
            Scenes.Add(top);
            world.RunFrames(3);
            bip.animator!.Play("IdleDefense");
            var data = new SimBodyData(); data.loadFromFile(Resources.ReadText("controllers/patron.txt"));
            bip.initCharacter(data);
            for (int i = 0; i < 6; i++) { world.RunFrames(10); w.WriteLine($"{kind} {Time.Now:0.0} pelvis {bip.GetRootPosition():0.00} v {bip.marionette!.Muscles[0].Body.Velocity.Length():0.0} phys {bip.actingThroughPhysics} {bip.animator.State} ctrl {bip.controller!.currentStateID} err {world.Errors}"); }
        }
    }
}
