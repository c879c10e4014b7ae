namespace Kestrin.Server;

/// <summary>The territory war's map: where the tiles (islands) lie, and which are adjacent.</summary>
static class WarMap
{
    /// <summary>
    /// A letter an island, and guild A's side to the left: S starting base, B base, m mill, p paper mill, q quarry, T shrine, F forest, M high rock,
    /// # cliff that nobody can land on. The bases lie on the shores, since no meteor can be aimed near one.
    /// </summary>
    static readonly string[] Rows = ["..m.F.p..", "B...q...B", "..M.#.M..", "S.T.T.T.S", "..M.#.M..", "B...q...B", "..p.F.m.."];

    const int Plain = 21;

    static readonly Dictionary<char, int> Tiles = new()
    {
        ['.'] = Plain,
        ['S'] = 211,
        ['B'] = 221,
        ['m'] = 231,
        ['p'] = 241,
        ['q'] = 251,
        ['T'] = 261,
        ['F'] = 31,
        ['M'] = 41,
        ['#'] = 11,
    };

    public static int Width => Rows[0].Length;

    public static IEnumerable<(int X, int Y, int Tile)> All =>
        Rows.SelectMany((row, y) => row.Select((letter, x) => (x + 1, y + 1, Tiles[letter])));

    /// <summary>0 for the guild to the left, 1 for the one to the right, none for what lies between. Each begins with its shore.</summary>
    public static int? OwnerAt(int x) =>
        x <= 2 ? 0
        : x >= Width - 1 ? 1
        : null;

    /// <summary>Islands lie in rows like bricks: those with an odd number are shifted to the left.</summary>
    public static bool IsBeside(int x, int y, int otherX, int otherY)
    {
        if (y == otherY)
            return Math.Abs(x - otherX) == 1;
        var shift = y % 2 == 0 ? 0 : -1;
        return Math.Abs(y - otherY) == 1 && (otherX == x + shift || otherX == x + shift + 1);
    }
}
