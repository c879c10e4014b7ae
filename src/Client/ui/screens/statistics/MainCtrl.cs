using System.Collections;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.ContentsStatistics;

/// <summary>The statistics screen: which teams players use for which content.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public HudCtrl hudCtrl;

    protected internal override int TitleKey => TextKey.HeroStatistics;

    protected override IEnumerator SetUp()
    {
        yield return null;
        hudCtrl.SetSelectCategory();
    }
}
