namespace LastOrders;

/// <summary>Linear equations.</summary>
internal static class Equations
{
    /// <param name="rows">
    /// One for each unknown; behind its factors stand the right sides, where the answers are afterwards. What nothing says anything about is 0.
    /// </param>
    public static void Solve(double[,] rows)
    {
        int size = rows.GetLength(0), end = rows.GetLength(1);
        for (int i = 0; i < size; i++)
        {
            int best = i;
            for (int k = i + 1; k < size; k++) if (Math.Abs(rows[k, i]) > Math.Abs(rows[best, i])) best = k;
            if (best != i) for (int c = i; c < end; c++) (rows[i, c], rows[best, c]) = (rows[best, c], rows[i, c]);
            if (Math.Abs(rows[i, i]) < 1e-14) continue;
            for (int k = 0; k < size; k++)
            {
                if (k == i) continue;
                double share = rows[k, i] / rows[i, i];
                if (share != 0) for (int c = i; c < end; c++) rows[k, c] -= share * rows[i, c];
            }
        }
        for (int i = 0; i < size; i++)
            for (int c = size; c < end; c++) rows[i, c] = Math.Abs(rows[i, i]) < 1e-14 ? 0 : rows[i, c] / rows[i, i];
    }
}
