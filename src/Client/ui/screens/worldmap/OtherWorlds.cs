using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

// What the map needs of the worlds and popups that come in scenes of their own. Each stands on an object that stays on.

/// <summary>The back of the map, from the scene "WorldMapReverse": daily, event, giant and advent stages.</summary>
public interface IReverseWorld
{
    /// <summary>The top bar's title while its team or friend step is open.</summary>
    string? StepTitle { get; }
    StageReadyFriendSettingCtrl FriendStep { get; }

    /// <summary>Brings the icons up to date.</summary>
    void MakeContents();
    void CheckOpenMap();

    /// <summary>Presses the icon that the link names.</summary>
    void OpenLink(MISS_KIM_LINK_SCENE_DETAIL link);
    void JumpingToTeamSettingStep();
    void CloseAllIntermission();
}

/// <summary>The secret stages' popups, in the scene "WorldMapPopup".</summary>
public interface ISecretStages
{
    void OpenWindow();
    void CloseWindow();
    void OpenCreateConfirm(UISecretPieceSlot piece);
    void JumpingToTeamSettingStep();
}
