using System;
using Engine;

namespace QuenbyCore.Identifiable;

/// <summary>An animator that game code controls. Parameters and states are identified by the hash of their name.</summary>
public interface IControlledAnimator
{
    Vector3 DeltaPosition { get; }
    Quaternion DeltaRotation { get; }
    bool AddStateEnterListener(string state, Action handler);
    bool AddStateExitListener(string state, Action handler);
    bool AddStateMachineEnterListener(string state, Action handler);
    bool AddStateMachineExitListener(string state, Action handler);
    void SetTrigger(int id);
    void ResetTrigger(int id);
    void SetBool(int id, bool value);
    void SetFloat(int id, float value);
    void SetFloat(int id, float value, float dampTime, float deltaTime);
    void SetInteger(int id, int value);
    bool GetBool(int id);
    float GetFloat(int id);
    int GetInteger(int id);
    void CrossFade(int stateNameHash, float transitionDuration, int layer, float normalizedTime);
    bool HasState(int layerIndex, int stateID);
    bool HasParameter(int id);
    void Stop(int layer);
    void Stop();
}
