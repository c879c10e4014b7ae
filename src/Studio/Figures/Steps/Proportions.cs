/*
 * Fills Scale and Rest of each bone but the first from the factors in the body element, where a
 * missing factor counts as 1 or, for the arms' girth, as that of the limbs. Joints, Names and
 * Parents are only read. Mesh then uses Scale to stretch points about Joints, and Rest to place
 * them.
 */
namespace Kestrin.Studio.Figures;

/// <summary>Bends the standard human body into a hero's own: a scale for each bone, and joints that follow.</summary>
static class Proportions
{
    const float AnkleHeight = .09f,
        HipHeight = .80f;

    public static void Apply(Skeleton skeleton, XElement? body)
    {
        if (body == null)
            return;
        float legs = body.Number("legs", 1),
            arms = body.Number("arms", 1),
            torso = body.Number("torso", 1);
        float shoulders = body.Number("shoulders", 1),
            hips = body.Number("hips", 1),
            girth = body.Number("girth", 1);
        float limbs = body.Number("limbs", 1),
            armGirth = body.Number("armgirth", limbs);
        float head = body.Number("head", 1),
            hands = body.Number("hands", 1),
            feet = body.Number("feet", 1);

        // Scale and Rest of the parent are read below, so parents must stand before their children
        // in the skeleton.
        for (int bone = 1; bone < skeleton.Count; bone++)
        {
            var kind = Skeleton.Kind(skeleton.Names[bone]);
            skeleton.Scale[bone] = kind switch
            {
                "hips" => new(hips, torso, girth),
                "skirt" or "front" or "rear" => new(hips, legs, girth),
                "spine" => new((hips + shoulders) / 2, torso, girth),
                "chest" or "clav" => new(shoulders, torso, girth),
                "neck" => new(head, 1, head),
                "head" or "hair1" or "hair2" => new(head),
                "arm" or "fore" => new(armGirth, arms, armGirth),
                "hand" or "fingers" => new(hands),
                "thigh" or "shin" => new(limbs, legs, limbs),
                "foot" or "toe" => new(feet),
                "cape1" or "cape2" or "cape3" => new(shoulders, (torso + legs) / 2, 1),
                _ => Vector3.One,
            };
            int parent = skeleton.Parents[bone];
            // Decides how far a joint moves away from its parent's. Shins, forearms, feet and
            // hands take over only the parent's length, so that thick limbs don't shift them
            // sideways.
            var stretch = kind switch
            {
                "thigh" => new(hips, torso, 1),
                "arm" => new(shoulders, torso, 1),
                "shin" or "fore" or "foot" or "hand" => new(1, skeleton.Scale[parent].Y, 1),
                "head" => Vector3.One,
                _ => skeleton.Scale[parent],
            };
            skeleton.Rest[bone] = skeleton.Rest[parent] + (skeleton.Joints[bone] - skeleton.Joints[parent]) * stretch;
            // The height of the hips follows from legs and feet instead of the parent, so that
            // longer legs raise the body. Legs of 1 give .09 + .71 + .02 = .82, legs of 1.1 give
            // .891. It must be set before the children build on it.
            if (kind == "hips")
                skeleton.Rest[bone].Y = AnkleHeight * feet + (HipHeight - AnkleHeight) * legs + .02f;
        }
    }
}
