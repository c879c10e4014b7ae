/*
 * Builds a sheet between the angles from and to round the y axis, as two grids of points joined by
 * quads. Build reads and smooths the rows, then calls AddPoints twice, for the outer grid and for
 * the lining that lies inside it. Both grids have the same layout, so a lining point is found by
 * adding a fixed offset to its outer partner; faces and rims depend on that order.
 */
namespace Kestrin.Studio;

/// <summary>An open sheet with a lining, bent round the y axis: capes, coats, hoods, veils.</summary>
static class Shell
{
    /// <summary><c>p</c> holds the rows from top to bottom: y, radius aside, radius to the front, [z [x]].</summary>
    public static void Build(Part part, XElement shape, Palette palette)
    {
        var outside = palette[shape.Text("mat", "main")];
        var inside = shape.Attribute("lining") is { } lining ? palette[lining.Value] : outside;
        // Complete brings each row to five numbers, because AddPoints reads z and x from every
        // row.
        var rows = Curve.Smooth(Xml.Rows(shape.Text("p")).Select(Complete).ToArray(), shape.Whole("smooth"));
        int columns = shape.Whole("cols", 10),
            width = columns + 1;
        bool single = shape.Flag("open");

        AddPoints(part, shape, rows, columns, 0);
        AddPoints(part, shape, rows, columns, shape.Number("thick", .015f));

        // Offset from an outer point to its lining point. With 5 rows and 10 columns the width is
        // 11 and the offset 55, so At(2, 3) is 25 and its partner 80.
        int lined = rows.Length * width;
        int At(int row, int column) => row * width + column;
        for (int i = 0; i < rows.Length - 1; i++)
        for (int j = 0; j < columns; j++)
        {
            int a = At(i, j),
                b = At(i, j + 1),
                c = At(i + 1, j),
                d = At(i + 1, j + 1);
            part.Add(a, c, d, b, outside);
            // The corners run the other way round from the outer quad, so that this one faces
            // inwards.
            if (!single)
                part.Add(lined + d, lined + c, lined + a, lined + b, inside);
        }

        void AddRim(int a, int b) => part.Add(a, b, b + lined, a + lined, outside);
        for (int j = 0; j < columns; j++)
        {
            if (!single)
                AddRim(At(0, j), At(0, j + 1));
            // The lower rim is made even for a single sheet, which is why the second grid is
            // needed there too.
            AddRim(At(rows.Length - 1, j + 1), At(rows.Length - 1, j));
        }
        if (single)
            return;
        for (int i = 0; i < rows.Length - 1; i++)
        {
            AddRim(At(i + 1, 0), At(i, 0));
            AddRim(At(i, columns), At(i + 1, columns));
        }
    }

    static float[] Complete(float[] row) => [row[0], row[1], row[2], row.Length > 3 ? row[3] : 0, row.Length > 4 ? row[4] : 0];

    static void AddPoints(Part part, XElement shape, float[][] rows, int columns, float depth)
    {
        float from = shape.Number("from", 60),
            to = shape.Number("to", 300),
            spread = shape.Number("spread");
        float fold = shape.Number("fold", .08f),
            hem = shape.Number("hem"),
            squareness = shape.Number("sq", 2);
        int folds = shape.Whole("folds");
        for (int i = 0; i < rows.Length; i++)
        for (int j = 0; j <= columns; j++)
        {
            // Runs from 0 at the top row to 1 at the last, so at least two rows are needed.
            float down = i / (rows.Length - 1f),
                round = j / (float)columns,
                wider = spread * down;
            // Angle 0 points to the front, so the default 60 to 300 leaves a gap there. The spread
            // widens both edges downwards: at 10, the last row runs from 50 to 310.
            float angle = (from - wider + (to - from + 2 * wider) * round) * Angles.ToRadians;
            float wave = folds > 0 ? 1 + fold * down * MathF.Cos(folds * 2 * MathF.PI * round) : 1;
            var row = rows[i];
            float jag =
                i < rows.Length - 1 ? 0
                : j % 2 == 0 ? hem
                : -hem;
            part.Add(
                new Vector3(
                    row[4] + Curve.Square(MathF.Sin(angle), squareness) * (row[1] * wave - depth),
                    row[0] + jag,
                    row[3] + Curve.Square(MathF.Cos(angle), squareness) * (row[2] * wave - depth)
                )
            );
        }
    }
}
