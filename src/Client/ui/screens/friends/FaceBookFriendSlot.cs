using System.Collections;
using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Friends;

/// <summary>A friend on the social channel, with the player behind that profile.</summary>
public sealed class FaceBookFriendSlot : FriendRow
{
    /// <summary>Pixels of a profile picture's longer side; larger ones aren't shown.</summary>
    const int LargestPicture = 1024;

    public TextureWidget faceBookThumTexture;
    public Label faceBookIDLabel;
    public Button friendRequestBtn,
        friendRequestCancelBtn,
        friendRecevieCancelBtn;

    /// <summary>By <see cref="eFriendState"/>.</summary>
    public SceneObject[] stateRoot;

    public FacebookProfile? FacebookProfile { get; private set; }
    public _FRIEND_OUT_GAME_INFO? ServerData { get; private set; }

    public void Init()
    {
        FacebookProfile = null;
        unitInform.InitInform();
        userName.Text = "";
        faceBookIDLabel.Text = "";
        StopTask(nameof(DownLoadTextureFromWeb));
    }

    public void MakeSlot(FacebookProfile inProfile)
    {
        Init();
        FacebookProfile = inProfile;
    }

    public bool IsEqualPlayerID(_FRIEND_OUT_GAME_INFO player) => player.UserPlatformID == FacebookProfile?.PlayerID;

    public void AddMakeSlotData(_FRIEND_OUT_GAME_INFO inServerData)
    {
        ServerData = inServerData;
        RestartTask(nameof(DownLoadTextureFromWeb));
        faceBookIDLabel.Text = FacebookProfile?.Name ?? "";
        ShowWho(inServerData);
        foreach (var (state, root) in stateRoot.Index())
            root.SetActive(state == (int)inServerData.StateType);
    }

    /// <summary>The address comes from outside, so it must not name a file of this device.</summary>
    IEnumerator DownLoadTextureFromWeb()
    {
        if (
            !Uri.TryCreate(FacebookProfile?.ProfileThumbnailImageURL, UriKind.Absolute, out var address)
            || address.Scheme is not ("http" or "https")
        )
            yield break;
        using var download = Transfer.Get(address.AbsoluteUri);
        yield return download;
        faceBookThumTexture.Picture = Picture.Decode(download.Bytes, LargestPicture);
    }
}
