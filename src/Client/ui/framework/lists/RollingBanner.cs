using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A strip of banners that moves on by itself, with a dot for each and two arrows.</summary>
public sealed class RollingBanner : Component
{
    /// <summary>The banners are its children.</summary>
    public Grid bannerGrid;
    public Grid bannerSpotGrid;
    public CenterOnChild centerOnChild;
    public SceneObject preBannerSpotSlot;
    public Button leftBtn,
        rightBtn;

    /// <summary>Seconds between two moves.</summary>
    public float rollingTime = 1;

    readonly List<BannerSpot> bannerSpotList = [];
    List<SceneObject> banners = [];
    int rollingIndex;

    /// <summary>Seconds since a banner has come or the player has let go of the strip.</summary>
    float rest;

    /// <summary>The banner in the middle; -1 for none.</summary>
    public int Shown => centerOnChild.CenteredObject is { } centered ? banners.IndexOf(centered) : -1;

    /// <summary>Begins with the first of the banners that the caller has put into the grid. A single one stays.</summary>
    public void Begin()
    {
        Clear();
        bannerGrid.Reposition();
        banners = bannerGrid.GetChildList().ConvertAll(banner => banner.Object);
        foreach (var _ in banners)
            bannerSpotList.AddCell(bannerSpotGrid.Object, preBannerSpotSlot);
        bannerSpotGrid.Reposition();
        leftBtn.Object.SetActive(banners.Count > 1);
        rightBtn.Object.SetActive(banners.Count > 1);
        RollFrom(0);
    }

    public void OnBtnLeft() => RollFrom(Shown - 1);

    public void OnBtnRight() => RollFrom(Shown + 1);

    /// <summary>The dots also follow when the player pulls the strip.</summary>
    public void UpdateSpots()
    {
        foreach (var (index, spot) in bannerSpotList.Index())
            spot.SetSpot((int)(index == Shown ? BannerSpot.SPOT_TYPE.Enable : BannerSpot.SPOT_TYPE.Disable));
        rollingIndex = Shown + 1;
        rest = 0;
    }

    public override void OnDisabled() => Clear();

    void Clear()
    {
        StopAllTasks();
        bannerSpotList.DestroyCells();
        banners = [];
    }

    void RollFrom(int index)
    {
        rollingIndex = index;
        if (banners.Count > 0)
            RestartTask(nameof(Roll));
    }

    IEnumerator Roll()
    {
        do
        {
            centerOnChild.CenterOn(banners[(rollingIndex + banners.Count) % banners.Count]);
            UpdateSpots();
            for (; rest < rollingTime; rest += (float)Clock.Delta)
            {
                if (centerOnChild.Above<ScrollView>() is { IsDragged: true })
                    rest = 0;
                yield return null;
            }
        } while (banners.Count > 1);
    }
}

/// <summary>The dot that stands for a banner.</summary>
public sealed class BannerSpot : UIBaseCtrl
{
    public enum SPOT_TYPE
    {
        Enable,
        Disable,
    }

    /// <summary>By <see cref="SPOT_TYPE"/>.</summary>
    public SceneObject[] spot;

    public void SetSpot(int inType)
    {
        foreach (var (index, look) in spot.Index())
            look.SetActive(index == inType);
    }
}
