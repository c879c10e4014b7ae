/*
 * Shows the banner that names a boss, in one of two layouts, and fills its texts. OnCreated
 * publishes the component through the static instance and closes the banner at once, so it stays
 * hidden until OpenWindow. OpenWindow picks layout and heading, may replace the caller's unit, and
 * only then calls SetName and SetDesc, which read unitTable and the tutorial state. CloseWindow
 * hides both layouts and releases the atlas that the tutorial picture came from.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The banner that names a boss when the camera first shows it. The tutorial has a layout of its own.</summary>
public sealed class UIBossIntroCtrl : UIBaseCtrl
{
    // The tutorial's second boss: its picture, its unit and its texts. And the zone that holds the texts of the first.
    const int BOSS_BENARES_RES_ID = 2014,
        BOSS_BENARES_TABLE_ID = 2525,
        BOSS_BENARES_TITLE = TextKey.RoyalWeatherman,
        BOSS_BENARES_DESC = TextKey.HeForecastAQuietDay,
        BOSS_JULIANG_STAGE_SCENE_ID = 903;

    static UIBossIntroCtrl? current;

    public SceneObject root,
        rootTutorial;
    public ClipPlayer ani,
        aniTutorial;
    public Label bossNameLabel,
        descTitleLabel,
        descLabel;
    public Label bossNameTutorialLabel,
        descTitleTutorialLabel,
        descLabelTutorialLabel;
    public TextureWidget bossTextureTutorial;

    /// <summary>The two headings.</summary>
    public SceneObject topSpriteBoss,
        topSpriteChain;

    UTable_Unit? unitTable;
    /// <summary>
    /// Grows with each opening during a tutorial and is not set back, so the second and all later
    /// ones take the chain heading.
    /// </summary>
    int tutotialCount;

    public static UIBossIntroCtrl? instance => current.Alive();

    public override void OnCreated()
    {
        base.OnCreated();
        current = this;
        CloseWindow();
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        unitTable = null;
        if (current == this)
            current = null;
    }

    public void OpenWindow(UTable_Unit? inTable)
    {
        unitTable = inTable;
        var isTutorial = Player.isTutorialRunning;
        // The && stops before the increment outside the tutorial, so ordinary bosses do not count.
        // First opening: 1 > 1 is false; second: 2 > 1 is true.
        var isLaterTutorialBoss = isTutorial && ++tutotialCount > 1;
        topSpriteBoss.SetActive(!isLaterTutorialBoss);
        topSpriteChain.SetActive(isLaterTutorialBoss);
        if (isLaterTutorialBoss)
        {
            // Hidden first, because SetTexutre turns it on again only if the gameplay info asks
            // for it.
            bossTextureTutorial.Object.SetActive(false);
            if (UGameplayInfo.instance is { gameplayUIRes.isTutorialBenaresShow: true })
                SetTexutre(BOSS_BENARES_RES_ID);
            // Replaces the caller's unit, so it has to come before SetName.
            unitTable = Tables.GetUnitTable(BOSS_BENARES_TABLE_ID);
        }
        (isTutorial ? rootTutorial : root).SetActive(true);
        (isTutorial ? aniTutorial : ani).Play();
        SetName();
        SetDesc();
        UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_Boss_CatchEye);
    }

    public void CloseWindow()
    {
        // Tested before the picture is cleared below: the atlas is released only if a picture was
        // set, and a repeated call releases nothing.
        if (bossTextureTutorial.Picture != null && Tables.GetGameImgTable(BOSS_BENARES_RES_ID) is { } image)
            UResourceDelegator.ReleaseResource(typeof(Picture), image.atlas);
        bossTextureTutorial.Picture = null;
        root.SetActive(false);
        rootTutorial.SetActive(false);
        topSpriteBoss.SetActive(false);
        topSpriteChain.SetActive(false);
    }

    void SetName() => bossNameLabel.Text = bossNameTutorialLabel.Text = unitTable?.GetUnitName() ?? "";

    void SetDesc()
    {
        // Cleared up front because Describe writes nothing for a zone without a row or title, and
        // the last boss's texts would stay.
        descTitleLabel.Text = descLabel.Text = descTitleTutorialLabel.Text = descLabelTutorialLabel.Text = "";
        if (!Player.isTutorialRunning)
            Describe(Player.playerSceneData.firstStageSceneTableID, descTitleLabel, descLabel);
        else if (UIGTutoMgr.Instance is not { IsGuideMission: true })
            Describe(BOSS_JULIANG_STAGE_SCENE_ID, descTitleTutorialLabel, descLabelTutorialLabel);
        else
        {
            descTitleTutorialLabel.Text = Tables.GetGameStringTableText(BOSS_BENARES_TITLE);
            descLabelTutorialLabel.Text = Tables.GetGameStringTableText(BOSS_BENARES_DESC);
        }
    }

    static void Describe(int zone, Label title, Label text)
    {
        if (Tables.GetStageScene(zone) is not { boss_string_title: not 0 } row)
            return;
        title.Text = Tables.GetGameStringTableText(row.boss_string_title);
        text.Text = Tables.GetGameStringTableText(row.boss_string_sub);
    }

    void SetTexutre(int imageId)
    {
        bossTextureTutorial.Picture = Tables.GetGameImgTable(imageId)?.GetImgTexture();
        bossTextureTutorial.Object.SetActive(true);
    }
}
