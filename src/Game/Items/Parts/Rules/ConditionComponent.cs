/*
 * Joins several flags into one verdict and tells only when that changes. Handlers hooked up at
 * creation let the item's events set or clear each flag; every such event has the whole list
 * judged again, as does switching on. The last verdict is kept in _isValid.
 */
namespace LastOrders;

/// <summary>Several things must be true at once: told when they are, and when they no longer are.</summary>
public sealed class ConditionComponent : ItemComponent
{
    /// <summary>Made true and false by events, or by whoever calls its number.</summary>
    public sealed class Condition
    {
        public List<ActivationEventType> positiveEventList = [], negativeEventList = [];

        public bool IsValid { get; internal set; }
    }

    public List<Condition> conditions = [];
    public ActivationEventType onConditionValid, onConditionNotValid;
    public EventList onConditionsValid = new(), onConditionsNotValid = new();

    private bool _isValid;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var condition in conditions)
        {
            foreach (var type in condition.positiveEventList) baseItem?.Event(type).Add(_ => Set(condition, true));
            foreach (var type in condition.negativeEventList) baseItem?.Event(type).Add(_ => Set(condition, false));
        }
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        Judge();
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        // Forgotten without telling, while the flags stay: if all still hold at the next switching
        // on, that is told anew.
        _isValid = false;
    }

    private void Set(Condition condition, bool value)
    {
        condition.IsValid = value;
        Judge();
    }

    private void Judge()
    {
        // An empty list counts as true.
        bool isValid = conditions.TrueForAll(static c => c.IsValid);
        // While off, flags go on changing but the verdict isn't touched, so the next activation
        // catches up.
        if (!Enabled || isValid == _isValid) return;
        _isValid = isValid;
        Raise(isValid ? onConditionValid : onConditionNotValid);
        (isValid ? onConditionsValid : onConditionsNotValid).Invoke();
    }
}
