using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;

namespace Kestrin.Client.Dominion.Field;

/// <summary>Shows both guilds while the camera closes in, at the first entry into a war.</summary>
public sealed class StartCtrl : Component
{
    public SceneObject root;
    public GuildSide playerSide,
        enemySide;
    public TweenFieldOfView tweenFOV;
    public MainCtrl mainCtrl;

    public void ShowContent()
    {
        playerSide.Show(War.playerGuildInfo);
        enemySide.Show(War.enemyGuildInfo);
        UGameStatices.Play2DSound(USoundDefine.ESoundID.GuildDominion_Start);
        Test();
    }

    /// <summary>Plays the banner with the texts that it has.</summary>
    public void Test()
    {
        root.SetActive(true);
        mainCtrl.cameraCtrl.isPlayCameraAnim = true;
        tweenFOV.Finished.Set(End);
        tweenFOV.Replay();
    }

    void End()
    {
        root.SetActive(false);
        mainCtrl.cameraCtrl.isPlayCameraAnim = false;
        mainCtrl.cameraCtrl.SetBoundary();
    }

    public override void OnDisabled()
    {
        if (!root.ActiveSelf)
            return;
        tweenFOV.Enabled = false;
        tweenFOV.Value = tweenFOV.To;
        End();
    }
}
