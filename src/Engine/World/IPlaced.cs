namespace Kestrin.Engine;

/// <summary>A component that wants to know when its object moves, instead of looking every frame.</summary>
interface IPlaced
{
    /// <summary>Its object or one above moved. Told again only after the transform's matrix or version has been read.</summary>
    void Moved();

    /// <summary>Its object or one above got another parent or another place among its siblings.</summary>
    void Rehung();
}
