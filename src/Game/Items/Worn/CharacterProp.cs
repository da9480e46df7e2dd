using static LastOrders.PropLocation;

namespace LastOrders;

/// <summary>A thing of its own that can be worn: only while a hand holds it, so that nobody walks into a hat.</summary>
public abstract class CharacterProp(LocationEnum location) : BaseWearable
{
    private objectController? _controller;

    protected override EntityGrabber? Hand => _controller is { isGrabbed: true } held ? held.entityGrabber : null;

    protected override bool IsOffered => _controller is { isGrabbed: true, IsTriggerPressed: true };

    protected override void OnCreated()
    {
        base.OnCreated();
        _controller = Get<objectController>();
    }

    public override bool CanBeWorn(CWRigidBody? bodyPart) => base.CanBeWorn(bodyPart) && Hand.Exists();

    /// <summary>The player has it before his own eyes, everybody else sees it on his body.</summary>
    public override void OnPlayerWear()
    {
        if (currentCharacter is not PlayerBip player) return;
        AttachToWearPoint(player.isNetworked ? On(player, location) : OwnPoint(player));
        if (isBeingWorn) ApplyMagicToPlayer();
    }

    public override void OnEnemyWear()
    {
        if (currentCharacter.OrNull() is { } wearer) AttachToWearPoint(On(wearer, location));
    }

    public override void SwitchPropPositionOnDeath()
    {
        if (currentCharacter is PlayerBip player) AttachToWearPoint(On(player, location));
    }

    public override void SwitchPropPositionOnStand()
    {
        if (currentCharacter is PlayerBip player) AttachToWearPoint(OwnPoint(player));
    }

    private SceneObject? OwnPoint(PlayerBip player) => player.playerHeadController.OrNull() is { } head ? location switch
    {
        LocationEnum.Hat => head.hatPoint,
        LocationEnum.Eyes => head.glassPoint,
        LocationEnum.Mouth => head.mouthPoint,
        LocationEnum.Face => head.maskPoint,
        LocationEnum.Nose => head.nosePoint,
        _ => null,
    } : null;
}

/// <summary>Hats pile up, each on the one before.</summary>
public class HatProp() : CharacterProp(LocationEnum.Hat)
{
    private const float Over = 0.14f; // units that it is pulled down over the crown below

    private HatHair? hair;
    private SceneObject? seen; // on his body, in pictures from outside

    protected override int Room => 3;

    /// <summary>What others see of it.</summary>
    protected virtual IEnumerable<MeshView> Views => Object.GetAllBelow<MeshView>(inactive: true);

    /// <summary>Above its own brim.</summary>
    private float Crown => Object.GetAllBelow<MeshView>().Max(view => Object.ToLocal(view.Object.ToWorld(view.Mesh!.Bounds.Max)).Y) * Object.LocalScale.Y;

    /// <summary>And whatever sits on it.</summary>
    public override void TakeItOff()
    {
        if (PlacePosition.OrNull() is { } head)
            foreach (var other in Beside(head).OfType<HatProp>().Where(other => other.Object.LocalPosition.Y > Object.LocalPosition.Y).ToArray()) other.Drop();
        Drop();
    }

    private void Drop() => base.TakeItOff();

    public override void OnPlayerWear()
    {
        base.OnPlayerWear();
        if (isBeingWorn && seen is null && currentCharacter is PlayerBip { isNetworked: false } player) ShowFromOutside(player);
    }

    /// <summary>The player has it above his eyes, which don't nod as his body's head does: for others a picture of it sits on that.</summary>
    private void ShowFromOutside(PlayerBip player)
    {
        if (On(player, LocationEnum.Hat) is not { } crown) return;
        seen = new SceneObject("hat from outside");
        foreach (var view in Views)
            if (view.Mesh is { } mesh)
                seen.Add(new SceneObject(view.Object.Name, new MeshView(mesh) { IsShown = false })
                {
                    LocalPosition = Object.ToLocal(view.Object.Position), LocalRotation = Quaternion.Conjugate(Object.Rotation) * view.Object.Rotation,
                });
        crown.Add(seen);
        (seen.LocalPosition, seen.LocalRotation, seen.LocalScale) = (Object.LocalPosition - wearParameters.position, Object.LocalRotation, Object.LocalScale);
        player.HeadShown += ShowSeen;
    }

    private void ShowSeen(bool isSeen)
    {
        if (!seen.Exists() || !PlacePosition.Exists()) return;
        bool isOnHisHead = PlacePosition.Has<PropLocation>(); // lying there, he has the hat itself on
        foreach (var view in seen.GetAllBelow<MeshView>()) view.IsShown = isSeen && !isOnHisHead;
        foreach (var view in Object.GetAllBelow<MeshView>()) view.IsShown = !isSeen || isOnHisHead;
    }

    protected override void AttachToWearPoint(SceneObject? point)
    {
        hair?.Release();
        hair = null;
        base.AttachToWearPoint(point);
        if (!isBeingWorn) return;
        if (!point!.Has<PropLocation>()) Object.LocalPosition += wearParameters.position; // its wearer wants to see something
        if (Beside(point!).OfType<HatProp>().MaxBy(static hat => hat.Object.LocalPosition.Y) is { } below)
            Object.LocalPosition = Object.LocalPosition with { Y = below.Object.LocalPosition.Y + below.Crown - Over };
        else if (currentCharacter?.hat is { IsOn: true } own)
            Object.LocalPosition = Object.LocalPosition with { Y = own.Height(point!) - Over };
        else if (currentCharacter is { } wearer && On(wearer, LocationEnum.Hat) is { } crown)
            hair = new(wearer, crown.LocalPosition.Y + Object.LocalPosition.Y);
    }

    protected override void Forget()
    {
        hair?.Release();
        hair = null;
        if (currentCharacter is PlayerBip player) player.HeadShown -= ShowSeen;
        foreach (var view in Object.GetAllBelow<MeshView>()) view.IsShown = true;
        seen.OrNull()?.Destroy();
        seen = null;
        base.Forget();
    }
}

public sealed class MouthProp() : CharacterProp(LocationEnum.Mouth);

/// <summary>Through one of its eyes the player sees everything: before both of his it would leave him a keyhole.</summary>
public abstract class EyeProp(LocationEnum location) : CharacterProp(location)
{
    protected override void AttachToWearPoint(SceneObject? point)
    {
        base.AttachToWearPoint(point);
        if (!isBeingWorn || point!.Has<PropLocation>()) return;
        (Object.LocalPosition, Object.LocalScale) = (wearParameters.position, wearParameters.scale);
    }
}

public sealed class MaskProp() : EyeProp(LocationEnum.Face)
{
    /// <summary>How high its wearer speaks through it.</summary>
    public float voice = 1;

    private SceneObject? speech;

    public override void OnPlayerWear()
    {
        base.OnPlayerWear();
        if (isBeingWorn && voice != 1 && currentCharacter is PlayerBip { isNetworked: false } player)
            speech = VoiceModulatorComponent.Hang(player, "mask", voice);
    }

    protected override void Forget()
    {
        speech.OrNull()?.Destroy();
        speech = null;
        base.Forget();
    }
}

/// <summary>Whoever looks through them sees less.</summary>
public sealed class GlassesProp() : EyeProp(LocationEnum.Eyes)
{
    /// <summary>What the lenses leave of the light.</summary>
    public Vector4 lenses = new(0.3f, 0.3f, 0.3f, 0.7f);

    private bool darkens;

    /// <summary>While the player lies there he sees himself from outside; back on his feet he looks through them again.</summary>
    protected override void AttachToWearPoint(SceneObject? point)
    {
        base.AttachToWearPoint(point);
        if (!isBeingWorn) return;
        darkens = currentCharacter is PlayerBip { isNetworked: false } && !point!.Has<PropLocation>();
        if (darkens) CameraRigs.instance.OrNull()?.SetOverlayColor(lenses);
        Object.Child("part.lenses")?.SetActive(!darkens);
    }

    public override void ResetProp()
    {
        base.ResetProp();
        if (darkens) CameraRigs.instance.OrNull()?.FadeToTransparent(0.5f);
        darkens = false;
        Object.Child("part.lenses")?.SetActive(true);
    }
}
