using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A button that is one tab of a group: choosing it lights it up and puts the others out.</summary>
public sealed class AGToggleEvent : Component
{
    public enum StateType
    {
        Inactivation,
        Activation,
    }

    public int group;

    /// <summary>Shown only while the tab is chosen.</summary>
    public SceneObject? activationRoot;
    public Label? textLabel;
    public Color inactivationColor = Color.White,
        activationColor = Color.White;

    public StateType stateType;

    /// <summary>Those that there are when this one wakes up.</summary>
    List<AGToggleEvent> toggleGroupList = [];
    Handler? callBackEvent;

    public override void OnCreated() => toggleGroupList = World.FindAll<AGToggleEvent>().FindAll(tab => tab.group == group);

    /// <summary>Calls this method when the tab has been chosen.</summary>
    public void SetUp(object target, string method)
    {
        callBackEvent = new Handler(target, method);
        Get<Button>()?.Clicked.Set(OnSelectToggle);
    }

    public void OnSelectToggle()
    {
        UpdateState();
        callBackEvent?.Invoke();
    }

    public void UpdateState()
    {
        foreach (var tab in toggleGroupList)
            if (tab.Lives())
                tab.Change(tab == this ? StateType.Activation : StateType.Inactivation);
    }

    void Change(StateType state)
    {
        stateType = state;
        var isChosen = state == StateType.Activation;
        activationRoot.Alive()?.SetActive(isChosen);
        if (textLabel.Lives())
            textLabel.Color = isChosen ? activationColor : inactivationColor;
    }
}
