namespace LastOrders;

/// <summary>Whatever strikes with an element: for a while it may be another one.</summary>
public interface IElemental
{
    Element damageElement { get; set; }
}

/// <summary>The item's blows burn, sting or soak for a while, and one sees it.</summary>
public sealed class ElementOverrideEffect : EffectData
{
    public Element element;

    /// <summary>Plays all over the item.</summary>
    public Template? particles;

    /// <summary>The room in which they begin, as shares of the item's own: its width, height and depth.</summary>
    public Vector3 boundsScaling = Vector3.One;

    /// <summary>So many at once; then the oldest ends.</summary>
    public int most = int.MaxValue;

    private readonly List<ElementOverrideInstance> running = [];

    public override EffectInstance GetNewEffectInstance(BaseItem? owner) => new ElementOverrideInstance(owner, this);

    /// <summary>What burns already goes on burning.</summary>
    internal override EffectInstance InstanceFor(IItem item, BaseItem? owner)
    {
        running.RemoveAll(static one => !one.IsRunning);
        return running.Find(one => one.targetItem == item) ?? GetNewEffectInstance(owner);
    }

    /// <summary>Water puts it out.</summary>
    public void PutOut(IItem item) => running.Find(one => one.IsRunning && one.targetItem == item)?.StopEffect();

    private void Begin(ElementOverrideInstance one)
    {
        running.RemoveAll(other => !other.IsRunning);
        if (running.Count >= most) running[0].StopEffect();
        running.Add(one);
    }

    private sealed class ElementOverrideInstance(BaseItem? owner, ElementOverrideEffect data) : EffectInstance(owner, data)
    {
        private IElemental? striker;
        private Element originalElement;
        private SceneObject? shown;

        protected override void OnActivate()
        {
            data.Begin(this);
            var thing = targetItem!.Object;
            shown = data.particles?.Make(thing);
            foreach (var system in shown?.GetAllBelow<ParticleSystem>() ?? []) system.Fill(thing, data.boundsScaling);
            striker = thing.GetBelow<IElemental>();
            if (striker is not null) (originalElement, striker.damageElement) = (striker.damageElement, data.element);
        }

        protected override void OnDeactivate()
        {
            if (striker.Exists()) striker.damageElement = originalElement;
            if (!shown.Exists()) return;
            foreach (var system in shown.GetAllBelow<ParticleSystem>()) system.Stop();
            shown.Destroy(after: 5);     // what still flies may fade
        }
    }
}
