/*
 * Gives menu tests a world whose scenes are made in memory instead of being loaded. The fixture is
 * itself the scene source: the world asks Read for a name and gets a function that fills the
 * scene, either with the top bar or with a bare Screen. The constructor also puts scripted keys in
 * place of real input and wires a system dialog with the widgets it uses. Tests then change scenes
 * through Dialogs or Scenes and call Step to let fades, loading and tasks run.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>Menu screens that consist of nothing but their names, and the dialogs' widgets.</summary>
public abstract class MenuFixture : WorldTest, ISceneSource
{
    protected sealed class Screen : UIScreenCtrl
    {
        public int SetUps;
        protected override int TitleKey => TextKey.Help;

        protected override IEnumerator SetUp()
        {
            // The count goes up a frame later, so it tells how many set-ups were carried through,
            // not merely begun.
            yield return null;
            SetUps++;
        }
    }

    protected UISystemDialog Dialogs { get; }

    protected static CommonSceneManager Scenes => CommonSceneManager.Instance;

    /// <summary>
    /// The cast holds because the constructor has put a ScriptedInput there.
    /// </summary>
    protected static ScriptedInput Keys => (ScriptedInput)Input.Source;

    protected MenuFixture()
    {
        GameTables.Use();
        World.Start(new WorldSettings { Scenes = [this] });
        EmptyContent.Add();
        Input.Source = new ScriptedInput();
        var root = new SceneObject("Dialogs") { Tag = UGameStatices.CONST_TAG_UIDIALOG };
        Dialogs = root.AddWithBlanks<UISystemDialog>();
        Dialogs.oneBtn_Dialog = Dialog<UIDialog>(root);
        Dialogs.twoBtn_Dialog = Dialog<UIDialog>(root);
        Dialogs.threeBtn_Dialog = Dialog<UIDialogThreeButton>(root);
        Dialogs.noTouchSprite = new SceneObject("noTouchSprite", root).Add<Sprite>();
        Dialogs.delayUI = new SceneObject("delayUI", root).Add<Sprite>();
        Dialogs.waitSign = new SceneObject("waitSign", Dialogs.delayUI.Object).Add<Sprite>();
        Dialogs.gameExitPopupCtrl = new SceneObject("exit", root).AddWithBlanks<GameExitPopupCtrl>();
        Dialogs.blackMaskCtrl = new SceneObject("mask", root).AddWithBlanks<BlackMaskCtrl>();
        Dialogs.blackMaskCtrl.maskSprite = new SceneObject("black", Dialogs.blackMaskCtrl.Object).Add<Sprite>();
        Dialogs.blackMaskCtrl.rootWindow = Dialogs.blackMaskCtrl.maskSprite.Object;
        // Sent last, when the dialogs, sprites and mask above have been assigned.
        root.Send("PostAwake");
    }

    static T Dialog<T>(SceneObject root)
        where T : UIDialog, new()
    {
        var dialog = new SceneObject("dialog", root).AddWithBlanks<T>();
        dialog.descLabel = new SceneObject("text", dialog.Object).Add<Label>();
        dialog.confirmButton = new SceneObject("confirm", dialog.Object).Add<Button>();
        dialog.cancelButton = new SceneObject("cancel", dialog.Object).Add<Button>();
        dialog.xButton = new SceneObject("cross", dialog.Object).Add<Button>();
        return dialog;
    }

    /// <summary>
    /// Null for "Nowhere" stands for a scene that can't be loaded. Any other unknown name gives a
    /// screen whose root bears that name, so tests can open whatever they like.
    /// </summary>
    SceneBuild? ISceneSource.Read(string name) =>
        name switch
        {
            UGameStatices.CONST_CommonMenuTop => scene =>
            {
                var bar = SceneObject.Template("Bar");
                bar.Tag = UGameStatices.CONST_TAG_CommonTopMenu;
                bar.Add<Button>().Clicked.Set(bar.AddWithBlanks<CommonTopMenuCtrl>(), nameof(CommonTopMenuCtrl.PressBack));
                bar.Add<BackKey>();
                scene.Take(bar);
            },
            "Nowhere" => null,
            _ => scene =>
            {
                var root = SceneObject.Template(name);
                root.Add<Screen>();
                scene.Take(root);
            },
        };

    protected static void Step(double seconds = Frame)
    {
        // The small allowance absorbs rounding when frames are added up. Step(2 * Frame) makes
        // exactly two steps, not a third.
        for (var time = 0.0; time < seconds - 1e-9; time += Frame)
            World.Step(Frame);
    }

    protected static void PressBackKey()
    {
        Keys.Strike(Key.Escape);
        // Two frames pass here, so callers can check the outcome straight away.
        Step(2 * Frame);
    }

    /// <summary>
    /// Looked up afresh at each use; it needs the top bar's scene to be loaded.
    /// </summary>
    protected static Button BackButton => World.Find<CommonTopMenuCtrl>()!.Get<Button>()!;
}
