using static LastOrders.ConUtils;

namespace LastOrders;

/// <summary>A push and a twist on one segment over a state's phase.</summary>
public sealed class ExternalForce
{
    public int leftStanceARBIndex = -1, rightStanceARBIndex = -1;

    /// <summary>As written in the file: SWING_ and STANCE_ change sides with the stance.</summary>
    public string bName = "NoNameBody";

    public readonly GenericTrajectory<float> forceX = new(), forceY = new(), forceZ = new(), torqueX = new(), torqueY = new(), torqueZ = new();

    public void readExternalForce(ConReader reader)
    {
        while (reader.Read(CON_EXTERNALFORCE_END))
            switch (reader.Type)
            {
                case CON_EXTERNALFORCE_X: reader.ReadKnots(forceX, CON_EXTERNALFORCE_X_END); break;
                case CON_EXTERNALFORCE_Y: reader.ReadKnots(forceY, CON_EXTERNALFORCE_Y_END); break;
                case CON_EXTERNALFORCE_Z: reader.ReadKnots(forceZ, CON_EXTERNALFORCE_Z_END); break;
                case CON_EXTERNALTORQUE_X: reader.ReadKnots(torqueX, CON_EXTERNALTORQUE_X_END); break;
                case CON_EXTERNALTORQUE_Y: reader.ReadKnots(torqueY, CON_EXTERNALTORQUE_Y_END); break;
                case CON_EXTERNALTORQUE_Z: reader.ReadKnots(torqueZ, CON_EXTERNALTORQUE_Z_END); break;
            }
    }
}
