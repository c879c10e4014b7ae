namespace Kestrin.Engine;

/// <summary>The code behind the names in <see cref="Shaders"/>.</summary>
static class ShaderSources
{
    /// <summary>Colour and picture only; also cuts widgets at their clip region, in the mesh's own x and y.</summary>
    public const string PlainVertex = """
        #version 330
        in vec3 vertexPosition; in vec2 vertexTexCoord; in vec4 vertexColor;
        uniform mat4 toClip; uniform vec4 placing;   // of the picture: scale, offset
        out vec2 uv; out vec4 color; out vec2 at;
        void main() {
            uv = vertexTexCoord * placing.xy + placing.zw;
            color = vertexColor;
            at = vertexPosition.xy;
            gl_Position = toClip * vec4(vertexPosition, 1.0);
        }
        """;

    public const string PlainFragment = """
        #version 330
        in vec2 uv; in vec4 color; out vec4 result;
        uniform sampler2D picture; uniform vec4 tint;
        void main() { result = texture(picture, uv) * color * tint; if (result.a < 0.004) discard; }
        """;

    public const string ClippedFragment = """
        #version 330
        in vec2 uv; in vec4 color; in vec2 at; out vec4 result;
        uniform sampler2D picture; uniform vec4 tint;
        uniform vec4 region; uniform vec2 soft;   // left, bottom, right, top; width of the faded edge
        void main() {
            vec2 inside = min(at - region.xy, region.zw - at);
            if (min(inside.x, inside.y) < 0.0) discard;
            result = texture(picture, uv) * color * tint;
            vec2 edge = clamp(inside / max(soft, vec2(0.001)), 0.0, 1.0);
            result.a *= edge.x * edge.y;
        }
        """;

    /// <summary>Haze and the tones of light, for everything that stands in a place.</summary>
    const string Light = """

        uniform vec3 eye; uniform vec3 light; uniform vec3 back;
        uniform vec3 sun; uniform vec3 shade; uniform vec3 rim; uniform vec3 haze; uniform vec3 depth;   // near, far, thickness
        uniform vec3 lampColor; uniform float lampGlow;
        float fog(vec3 at) {
            float away = smoothstep(depth.x, depth.y, length(at - eye)) * depth.z;
            return depth.z > 0.0 ? max(away, smoothstep(-1.6, -8.0, at.y) * 0.95) : 0.0;   // what lies deep below sinks into it
        }

        """;

    /// <summary>Outlines are the thing itself, a fixed number of pixels fatter and seen from inside.</summary>
    public const string SolidVertex = """
        #version 330
        in vec3 vertexPosition; in vec3 vertexNormal; in vec4 vertexColor; in vec4 vertexTangent; in vec2 vertexTexCoord;
        uniform mat4 toClip; uniform mat4 toWorld; uniform float pixel; uniform vec4 placing;
        out vec3 at; out vec3 normal; out vec4 color; out vec2 uv;
        void main() {
            vec4 p = toWorld * vec4(vertexPosition, 1.0);
            vec4 c = toClip * p;
            if (pixel > 0.0) {
                vec3 aside = mat3(toWorld) * vertexTangent.xyz;
                p.xyz += aside / max(length(aside), 0.0001) * vertexTangent.w * pixel * c.w;
                c = toClip * p;
            }
            at = p.xyz; normal = mat3(toWorld) * vertexNormal; color = vertexColor;
            uv = vertexTexCoord * placing.xy + placing.zw;
            gl_Position = c;
        }
        """;

    public const string FigureFragment = """
        #version 330
        in vec3 at; in vec3 normal; in vec4 color;   // alpha: how freely light reaches this place; above .97 it glows by itself
        out vec4 result;
        """ + Light + """
        uniform vec4 tint; uniform float own;   // 0: plain white instead of its own colours
        uniform float glow;                     // 0 puts the glowing parts out
        uniform float ink; uniform vec3 added; uniform float power;
        uniform vec4 rimColor; uniform vec2 rimShape;   // exponent, strength; of a light that surrounds the whole figure
        void main() {
            vec3 self = mix(vec3(1.0), color.rgb, own) * tint.rgb;
            float open = color.a;
            float mist = fog(at) * 0.35;
            vec3 lit = mix(vec3(1.0), sun, 0.45), dim = mix(vec3(0.62, 0.60, 0.76), shade, 0.45);
            if (ink > 0.0) {
                result = vec4(mix(mix(vec3(0.075, 0.085, 0.14), self * 0.22, 0.35), haze, mist), tint.a);
                return;
            }
            if (open > 0.99) {
                if (glow > 0.99 || open > 0.998) { result = vec4(self + added, tint.a); return; }
                self *= mix(vec3(0.34, 0.33, 0.42), vec3(1.0), glow);
                open = 0.8;
            }
            vec3 n = normalize(normal), view = normalize(eye - at);
            float bright = (dot(n, light) * 0.5 + 0.5) * mix(0.45, 1.0, smoothstep(0.25, 0.75, open));
            vec3 c = self * mix(dim, lit * 1.04, smoothstep(0.50, 0.53, bright));
            c = mix(c, self * dim * 0.68, 0.8 * (1.0 - smoothstep(0.20, 0.24, bright)));
            float edge = 1.0 - max(dot(n, view), 0.0);
            float warm = smoothstep(0.52, 0.58, edge) * smoothstep(0.05, 0.25, dot(n, back)) * smoothstep(0.3, 0.6, open);
            c = mix(c, c * 0.6 + rim * 0.62, warm * 0.9);
            if (rimShape.y > 0.0) c += rimColor.rgb * pow(edge, max(rimShape.x, 0.1)) * rimShape.y;
            result = vec4(mix(c * power + added, haze, mist), tint.a);
        }
        """;

    public const string PropFragment = """
        #version 330
        in vec3 at; in vec3 normal; in vec4 color; out vec4 result;   // alpha as on figures: above .97 it glows when lamps burn
        """ + Light + """
        uniform vec4 tint; uniform float ink;
        uniform sampler2D map; uniform vec4 mapArea;   // pools of lamp light, seen from above
        void main() {
            vec3 self = color.rgb * tint.rgb;
            float mist = fog(at);
            float pool = lampGlow > 0.0 ? texture(map, (at.xz - mapArea.xy) / mapArea.zw).g * lampGlow : 0.0;
            vec3 lit = mix(sun, lampColor, pool * 0.85), dim = mix(shade, lampColor * vec3(0.60, 0.52, 0.62), pool * 0.7);
            if (ink > 0.0) { result = vec4(mix(self * dim * 0.42, haze, mist), tint.a); return; }
            vec3 n = normalize(normal), view = normalize(eye - at);
            float open = 0.3 + 0.7 * color.a;
            float bright = (dot(n, light) * 0.5 + 0.5) * mix(0.45, 1.0, smoothstep(0.25, 0.75, open));
            vec3 c = self * mix(dim, lit * 1.04, smoothstep(0.50, 0.53, bright));
            c = mix(c, self * dim * 0.68, 0.8 * (1.0 - smoothstep(0.20, 0.24, bright)));
            float edge = smoothstep(0.52, 0.58, 1.0 - max(dot(n, view), 0.0)) * smoothstep(0.05, 0.25, dot(n, back)) * smoothstep(0.3, 0.6, color.a);
            c = mix(c, c * 0.6 + rim * 0.62, edge * 0.35);
            float shine = step(0.98, color.a) * step(color.a, 0.998) * lampGlow;
            c = mix(c, self, shine);
            result = vec4(mix(c, haze, mist * (1.0 - 0.6 * shine)), tint.a);
        }
        """;

    public const string GroundFragment = """
        #version 330
        in vec3 at; in vec3 normal; in vec4 color; out vec4 result;
        """ + Light + """
        uniform vec4 tint;
        uniform sampler2D map; uniform vec4 mapArea;         // red: shadows of what stands, green: lamp light
        uniform sampler2D moving; uniform vec4 movingArea;   // red: shadows of figures
        void main() {
            vec2 down = at.xz - light.xz / light.y * at.y;
            vec2 still = texture(map, (at.xz - mapArea.xy) / mapArea.zw).rg;
            still.r = texture(map, (down - mapArea.xy) / mapArea.zw).r;
            float shadow = max(still.r, texture(moving, (down - movingArea.xy) / movingArea.zw).r);
            shadow = smoothstep(0.35, 0.65, shadow);
            float pool = still.g * lampGlow;
            vec3 lit = mix(sun, lampColor, pool * 0.85), dim = mix(shade, lampColor * vec3(0.60, 0.52, 0.62), pool * 0.7);
            float slope = smoothstep(0.60, 0.64, dot(normalize(normal), light) * 0.5 + 0.5);
            result = vec4(mix(color.rgb * tint.rgb * mix(dim, lit, slope * (1.0 - shadow)), haze, fog(at)), 1.0);
        }
        """;

    public const string HorizonFragment = """
        #version 330
        in vec4 color; out vec4 result;
        uniform vec3 sun; uniform vec3 haze; uniform vec4 tint;
        void main() { result = vec4(mix(color.rgb * tint.rgb * sun, haze, color.a), 1.0); }
        """;

    /// <summary>One triangle over the whole viewport.</summary>
    public const string ScreenVertex = """
        #version 330
        in vec3 vertexPosition; out vec2 at;
        void main() { at = vertexPosition.xy; gl_Position = vec4(vertexPosition.xy, 0.9999, 1.0); }
        """;

    /// <summary>Haze at the horizon, the sky's own colour above, one round sun or moon, stars when lamps burn.</summary>
    public const string SkyFragment = """
        #version 330
        in vec2 at; out vec4 result;
        uniform vec3 forward; uniform vec3 right; uniform vec3 up;   // right and up as long as half the picture at distance 1
        uniform vec3 haze; uniform vec3 sky; uniform vec3 disc; uniform vec3 discAt; uniform float lampGlow;
        void main() {
            vec3 ray = normalize(forward + right * at.x + up * at.y);
            vec3 c = mix(haze, sky, smoothstep(0.0, 0.36, ray.y));
            float a = acos(clamp(dot(ray, discAt), -1.0, 1.0));
            c = mix(c, mix(c, disc, 0.35), smoothstep(0.15, 0.146, a));
            c = mix(c, disc, smoothstep(0.082, 0.079, a));
            if (lampGlow > 0.6) {
                vec2 cell = vec2(atan(ray.x, ray.z) * 26.0, ray.y * 34.0);
                float chance = fract(sin(dot(floor(cell), vec2(12.9898, 78.233))) * 43758.5453);
                vec2 spot = vec2(0.2) + 0.6 * fract(vec2(chance * 57.0, chance * 113.0));
                float star = smoothstep(0.05, 0.03, length(fract(cell) - spot)) * step(0.86, chance) * step(0.16, ray.y);
                c += star * 0.7 * smoothstep(0.6, 1.0, lampGlow);
            }
            result = vec4(c, 1.0);
        }
        """;

    /// <summary>Flattens everything on to the ground along the light, seen from straight above.</summary>
    public const string ShadowVertex = """
        #version 330
        in vec3 vertexPosition; uniform mat4 toWorld; uniform vec3 light; uniform vec4 mapArea;
        void main() {
            vec3 p = (toWorld * vec4(vertexPosition, 1.0)).xyz;
            vec2 fallen = p.xz - light.xz / light.y * p.y;
            gl_Position = vec4((fallen - mapArea.xy) / mapArea.zw * 2.0 - 1.0, 0.0, 1.0);
        }
        """;

    public const string ShadowFragment = """
        #version 330
        out vec4 result; void main() { result = vec4(1.0, 0.0, 0.0, 1.0); }
        """;

    /// <summary>One direction of a soft blur.</summary>
    public const string BlurFragment = """
        #version 330
        in vec2 at; out vec4 result; uniform sampler2D picture; uniform vec2 way;
        void main() {
            vec2 uv = at * 0.5 + 0.5;
            vec3 c = texture(picture, uv).rgb * 0.227027;
            c += (texture(picture, uv + way * 1.384615).rgb + texture(picture, uv - way * 1.384615).rgb) * 0.316216;
            c += (texture(picture, uv + way * 3.230769).rgb + texture(picture, uv - way * 3.230769).rgb) * 0.070270;
            result = vec4(c, 1.0);
        }
        """;
}
