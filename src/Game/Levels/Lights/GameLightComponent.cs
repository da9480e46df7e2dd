namespace LastOrders;

public enum LampType { Mesh, Material }

/// <summary>One lamp: it shows its lit object or its dark one, or wears another material.</summary>
public sealed class GameLightComponent : ItemComponent
{
    public LampType lampType;

    /// <summary>By materials: what is painted, found below <see cref="meshON"/>.</summary>
    public View? target;

    /// <summary>Which of its materials.</summary>
    public int meshRendererMaterialIndex;

    public SceneObject? meshON, meshOFF;
    public Material? matON, matOFF;

    public Action? TurnLampON, TurnLampOFF;

    public bool lampState { get; private set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        SetLampType(lampType);
        // The others' lamps follow patterns of their own: told to everybody, a row of bulbs would fill the line.
        TurnLampON += () => ActivateComponent(fromNetwork: true);
        TurnLampOFF += () => DeactivateComponent(fromNetwork: true);
    }

    public void SetLampType(LampType type)
    {
        lampType = type;
        (TurnLampON, TurnLampOFF) = type == LampType.Mesh ? ((Action)SetLampMeshON, (Action)SetLampMeshOFF) : (SetMaterialMeshON, SetMaterialMeshOFF);
        if (type == LampType.Material)
        {
            target = meshON?.GetBelow<MeshView>();
            SetLampMeshON();
        }
        lampState = false;
        TurnLampOFF();
    }

    public void TurnON() => Turn(true);
    public void TurnOFF() => Turn(false);
    public void ChangeState() => Turn(!lampState);

    /// <summary>One that burns already isn't lit again.</summary>
    private void Turn(bool on)
    {
        if (lampState == on) return;
        lampState = on;
        (on ? TurnLampON : TurnLampOFF)?.Invoke();
    }

    public void SetLampMeshON() => Show(lit: true);
    public void SetLampMeshOFF() => Show(lit: false);
    public void SetMaterialMeshON() => Paint(matON);
    public void SetMaterialMeshOFF() => Paint(matOFF);

    private void Show(bool lit)
    {
        meshON?.SetActive(lit);
        meshOFF?.SetActive(!lit);
    }

    private void Paint(Material? look)
    {
        if (target is null || look is null) return;
        var own = target.OwnMaterial(meshRendererMaterialIndex);
        (own.Colour, own.Glow, own.Roughness) = (look.Colour, look.Glow, look.Roughness);
    }
}
