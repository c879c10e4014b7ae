using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Pictures that the server names by address, such as banners.</summary>
public static class PictureByAddress
{
    const int LargestSide = 4096;

    /// <summary>An address without a host lies beside the patches.</summary>
    public static string WithHost(string address) =>
        address == "" || address.Contains("://") ? address : UAssetBundleManager.GetConstURL + address;

    /// <summary>Fetches the picture in the player's language.</summary>
    /// <param name="then">Gets null when the address is empty or has no picture.</param>
    public static IEnumerator Fetch(string address, Action<Picture?> then)
    {
        address = WithHost(UGameStatices.CombineURLWithLanguage(address));
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            then(null);
            yield break;
        }
        using var transfer = Transfer.Get(address);
        yield return transfer;
        var picture = transfer.Error == null ? Picture.Decode(transfer.Bytes, LargestSide) : null;
        if (picture == null)
            Log.Warn($"The picture {address} can't be had: {transfer.Error ?? "it is no picture"}");
        then(picture);
    }
}
