using System.Collections.Concurrent;

namespace LastOrders;

/// <summary>
/// Makes people. All of them, players too, are built alike:
/// <code>
/// Otis            stays where he was put down; everything below one root is one person
///   Animator      walks: clips, reach, gaze, legs for the floor
///   Model         the picture, with its bones as objects
///   Body          the Bipedal; switched off, only the picture goes on
///     Puppet      muscles, and the sixteen segments that they pull
/// </code>
/// </summary>
public static class Figure
{
    /// <param name="person">A model below assets/cast.</param>
    /// <param name="physique">For somebody who isn't made like everybody.</param>
    /// <returns>The new person's component; its object's root is the whole tree.</returns>
    public static T Build<T>(string person, Physique? physique = null) where T : Bipedal, new()
    {
        var model = Faces.Of(ModelOf(person), person);
        var skeleton = Skeleton.Of(model);
        var picture = model.Build();
        picture.Name = "Model";
        var animator = new Animator(picture.Get<SkinView>()!, skeleton);
        var walker = new SceneObject("Animator", animator);
        var bip = new T { animator = animator, rootTansform = animator.Bone("pelvis"), initalFront = Vector3.UnitZ };
        bool isPlayer = bip is PlayerBip;
        if (!isPlayer) bip.agent = walker.Add(new NavAgent());
        if (!isPlayer) walker.Add(new StepIK());
        if (!isPlayer) bip.floor = walker.Add(new FloorIK { Floor = Layers.Mask(Layers.Scene) });
        if (!isPlayer) walker.Add(new PostureIK());
        if (!isPlayer) walker.Add(new JointTurns());
        bip.bipedIK = walker.Add(new BodyIK());
        bip.lookik = walker.Add(new LookAtIK());
        if (!isPlayer) walker.Add(new WallIK { Walls = Layers.Mask(Layers.Scene) });
        if (!isPlayer) walker.Add(new OwnBodyIK(animator.View.Skin));
        bip.characterType = isPlayer ? Bipedal.CharacterType.player : Bipedal.CharacterType.enemy;

        var segments = FigureSegments.Build(skeleton, isPlayer, physique ?? new Physique());
        var puppet = new SceneObject("Puppet", bip.marionette = new Marionette { Animator = animator, Muscles = new(segments) });
        foreach (var muscle in segments) puppet.Add(muscle.Body.Object);
        if (!isPlayer && physique is null) bip.girth = Girth.Of(person, model, segments);
        var body = new SceneObject("Body", bip);
        body.Add(puppet);
        AddPoints(bip, skeleton);

        var top = new SceneObject(person);
        top.Add(walker);
        top.Add(picture);
        LooseClothes.Hang(picture, animator.View);
        top.Add(body);
        return bip;
    }

    /// <summary>Always of a person: somebody else's, if his can't be read.</summary>
    public static Model ModelOf(string person)
    {
        var model = Model.Load($"cast/{person}.glb");
        return model.Skin is not null ? model : doubles.GetOrAdd(person, FindDouble);
    }

    private static readonly ConcurrentDictionary<string, Model> doubles = new();

    /// <summary>Somebody whose model can't be read sends somebody who looks like another one: the night needs everybody.</summary>
    private static Model FindDouble(string person)
    {
        foreach (string file in Directory.GetFiles(Assets.PathOf("cast"), "*.glb").Order())
        {
            string other = Path.GetFileNameWithoutExtension(file);
            if (Model.Load($"cast/{other}.glb") is not { Skin: not null } model) continue;
            Log.Warn("Figure", $"{person} comes as {other}'s double.");
            return model;
        }
        throw new InvalidDataException("Nobody can come: there is no readable model in assets/cast.");
    }

    private static readonly Vector3 crown = new(0, 0.62f, 0.02f);

    private static float SizeOf(Skeleton skeleton) => skeleton.Hips / 2.85f;

    /// <summary>Where somebody's hats sit, as his head's bone has it.</summary>
    public static Vector3 CrownOf(Model person) => crown * SizeOf(Skeleton.Of(person));

    /// <summary>Where hats, glasses and masks sit; what is worn there has the size of this head.</summary>
    private static void AddPoints(Bipedal bip, Skeleton skeleton)
    {
        float size = SizeOf(skeleton);
        SceneObject On(string bone, string name, float up, float ahead, PropLocation.LocationEnum? worn = null)
        {
            var point = new SceneObject(name) { LocalPosition = new Vector3(0, up, ahead) * size };
            if (worn is { } location) point.Add(new PropLocation { Location = location });
            return bip.animator!.Bone(bone).Add(point);
        }
        bip.hatPoint = On("head", "hatPoint", crown.Y, crown.Z, PropLocation.LocationEnum.Hat);
        bip.glassPoint = On("head", "glassPoint", 0.36f, 0.42f, PropLocation.LocationEnum.Eyes);
        bip.maskPoint = On("head", "maskPoint", 0.22f, 0.42f, PropLocation.LocationEnum.Face);
        bip.nosePoint = On("head", "nosePoint", 0.27f, 0.46f, PropLocation.LocationEnum.Nose);
        bip.mouthPoint = On("head", "mouthPoint", 0.12f, 0.42f, PropLocation.LocationEnum.Mouth);
        bip.leftFootPoint = On("lFoot", "leftFootPoint", 0.2f, 0);
        bip.rightFootPoint = On("rFoot", "rightFootPoint", 0.2f, 0);
    }
}
