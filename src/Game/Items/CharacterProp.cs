namespace LastOrders;

/// <summary>Something that a character wears.</summary>
public class CharacterProp : Component
{
    public virtual void TakeItOff() { }
}
