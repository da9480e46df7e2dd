using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>The picture of all solid things, for whoever draws on top of it.</summary>
internal sealed class SolidScene : IDisposable
{
    private readonly Dictionary<Type, IDisposable> tools = [];

    /// <summary>Where to draw.</summary>
    public Target Target { get; private set; } = null!;

    /// <summary>The same picture with its depth, to read from: it stays as it is.</summary>
    public Target Copy { get; private set; } = null!;

    public Camera Camera { get; private set; } = null!;
    public Vector3 Eye { get; private set; }
    public Matrix4x4 ToClip { get; private set; }

    /// <summary>Shaders, buffers and targets of an effect: made when it first asks, shared by all that do, and gone with the window.</summary>
    public T Tool<T>() where T : class, IDisposable, new()
    {
        if (!tools.TryGetValue(typeof(T), out var tool)) tools[typeof(T)] = tool = new T();
        return (T)tool;
    }

    public void Draw(World world, Target target, Target copy, Camera camera, Vector3 eye, in Matrix4x4 toClip)
    {
        (Target, Copy, Camera, Eye, ToClip) = (target, copy, camera, eye, toClip);
        foreach (var effect in world.Views.AfterSolid)
        {
            Begin();
            effect.Draw(world, this);
        }
        Begin();
    }

    public void Dispose()
    {
        foreach (var tool in tools.Values) tool.Dispose();
    }

    private void Begin()
    {
        Target.Begin();
        Gpu.Gl.Enable(EnableCap.DepthTest);
        Gpu.Gl.DepthFunc(DepthFunction.Less);
        Gpu.Gl.DepthMask(true);
        Gpu.Gl.ColorMask(true, true, true, true);
        Gpu.Gl.Disable(EnableCap.Blend);
        Gpu.Gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        Gpu.Gl.Disable(EnableCap.CullFace);
        if (ClippingPlane.Height is null) Gpu.Gl.Disable(EnableCap.ClipDistance0);
        else Gpu.Gl.Enable(EnableCap.ClipDistance0);
    }
}
