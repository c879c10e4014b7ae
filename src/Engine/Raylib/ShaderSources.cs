namespace Kestrin.Engine;

/// <summary>The code behind the names in <see cref="Shaders"/>, without its first line, which <see cref="ShaderProgram"/> adds.</summary>
static class ShaderSources
{
    /// <summary>Colour and picture only; also cuts widgets at their clip region, in the mesh's own x and y.</summary>
    public const string PlainVertex = """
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
        in vec2 uv; in vec4 color; out vec4 result;
        uniform sampler2D picture; uniform vec4 tint;
        void main() { result = texture(picture, uv) * color * tint; if (result.a < 0.004) discard; }
        """;

    public const string ClippedFragment = """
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

    public const string FigureVertex = """
        in vec3 vertexPosition; in vec3 vertexNormal; in vec4 vertexColor;
        uniform mat4 toClip; uniform mat4 toWorld;
        uniform vec3 eye; uniform vec3 key; uniform vec3 back;
        uniform vec4 tint; uniform float own; uniform float glow;   // own 0: plain white instead of a figure's colours
        out vec4 color;                                             // alpha: how much it shines by itself
        out vec3 tone;                                              // turned to the key light, to the back light, from the eye
        void main() {
            vec4 p = toWorld * vec4(vertexPosition, 1.0);
            gl_Position = toClip * p;
            vec3 n = mat3(toWorld) * vertexNormal;
            n /= max(length(n), 0.0001);
            // alpha: how freely light reaches this place; above .97 it glows, and what is entirely 1 always does
            float shines = max(step(0.98, vertexColor.a) * glow, step(0.998, vertexColor.a));
            color = vec4(mix(vec3(1.0), vertexColor.rgb, own) * tint.rgb, shines);
            // Only deep nooks keep the light out: lesser ones would lie on the figure as blotches.
            float nook = 1.0 - smoothstep(0.12, 0.42, vertexColor.a);
            tone = vec3(dot(n, key) - 0.1 - nook * 0.9, dot(n, back) - 0.3 - nook, 1.0 - dot(n, normalize(eye - p.xyz)));
        }
        """;

    /// <summary>Two tones and a rim of light from behind, with borders one pixel soft.</summary>
    public const string FigureFragment = """
        in vec4 color; in vec3 tone; out vec4 result;
        uniform vec3 lit; uniform vec3 dim; uniform vec4 tint; uniform vec3 added; uniform float power;
        uniform vec4 backLight;                       // its colour, and how far from the eye a surface must turn to catch it
        uniform vec4 rimColor; uniform vec2 rimShape; // exponent, strength; of a light that surrounds the figure
        uniform vec4 mist;
        float above(float x) { return clamp(x / max(fwidth(x), 0.0001) + 0.5, 0.0, 1.0); }
        void main() {
            vec3 c = color.rgb * mix(dim, lit, above(tone.x));
            c = mix(c, color.rgb * (0.72 + 0.3 * backLight.rgb) + backLight.rgb * 0.16, above(min(tone.y, tone.z - backLight.a)));
            c = mix(c, rimColor.rgb, min(pow(clamp(tone.z, 0.0001, 1.0), rimShape.x) * rimShape.y, 0.9));
            c = mix(c, color.rgb, color.a) * power + added;
            result = vec4(mix(c, mist.rgb, mist.a), tint.a);
        }
        """;

    public const string InkVertex = """
        in vec3 vertexPosition; in vec4 vertexTangent; uniform mat4 toClip; out vec4 stroke;
        void main() { stroke = vertexTangent; gl_Position = toClip * vec4(vertexPosition, 1.0); }
        """;

    /// <summary>One stroke of an <see cref="InkLine"/>.</summary>
    public const string InkFragment = """
        in vec4 stroke; out vec4 result; uniform vec4 tint;
        void main() {
            float away = length(vec2(stroke.x - clamp(stroke.x, 0.0, stroke.z), stroke.y));
            result = vec4(tint.rgb, tint.a * clamp(min(stroke.w + 0.5 - away, stroke.y + 0.9), 0.0, 1.0));
        }
        """;

    public const string FoilVertex = """
        in vec3 vertexPosition; in vec2 vertexTexCoord;
        uniform mat4 toClip; uniform mat4 toWorld; uniform vec3 eye;
        out vec2 uv; out vec2 slant;   // how far the sheet is turned from the eye, sideways and up
        void main() {
            vec4 p = toWorld * vec4(vertexPosition, 1.0);
            gl_Position = toClip * p;
            uv = vertexTexCoord;
            vec3 way = normalize(eye - p.xyz);
            slant = vec2(dot(way, normalize(toWorld[0].xyz)), dot(way, normalize(toWorld[1].xyz)));
        }
        """;

    /// <summary>A broad band of light across small diamonds, which catch it at different angles.</summary>
    public const string FoilFragment = """
        in vec2 uv; in vec2 slant; out vec4 result; uniform vec4 tint;
        void main() {
            float at = uv.x * 0.6 + uv.y * 0.4 + slant.x * 1.6 + slant.y * 1.1;
            vec2 cell = uv * vec2(8.0, 11.0);
            vec2 within = abs(fract(cell) - 0.5);
            float facet = fract(sin(dot(floor(cell), vec2(12.9, 78.2))) * 437.5);
            float glint = smoothstep(0.5, 0.3, within.x + within.y) * pow(0.5 + 0.5 * cos(6.2832 * (at * 2.0 + facet)), 4.0);
            float band = pow(0.5 + 0.5 * cos(6.2832 * at), 8.0);
            vec3 hue = 0.6 + 0.4 * cos(6.2832 * (at * 1.5 + vec3(0.0, 0.33, 0.67)));
            vec2 edge = smoothstep(0.0, 0.04, uv) * smoothstep(1.0, 0.96, uv);
            result = vec4(hue * tint.rgb, (band * 0.7 + glint * 0.5) * edge.x * edge.y * tint.a);
        }
        """;

    /// <summary>
    /// For what a place is made of, compiled with the names of what it is for: PROP, GROUND or FLAT, INK for the outline, NIGHT
    /// where lamps burn. Whatever can be worked out for a corner is, and not for each pixel: most machines that draw without a
    /// graphics card have time for little more than one colour a pixel.
    /// </summary>
    public const string SolidVertex = """
        in vec3 vertexPosition; in vec3 vertexNormal; in vec4 vertexColor; in vec4 vertexTangent;
        uniform mat4 toClip; uniform mat4 toWorld;
        uniform vec3 eye; uniform vec3 light; uniform vec3 back;
        uniform vec3 depth;                                  // haze: near, far, thickness
        uniform float pixel; uniform float glow;             // width of an outline; 0 puts the glowing parts out
        uniform vec4 mapArea; uniform vec4 movingArea;
        out vec4 color;                                      // alpha: how much it shines by itself
        out vec4 tone;                                       // brightness, edge, warm rim, haze
        out vec4 shadow; out vec2 pool; out float deep;

        void main() {
            vec4 p = toWorld * vec4(vertexPosition, 1.0);
            vec4 c = toClip * p;
        #ifdef INK
            // the thing itself, some pixels fatter and seen from inside
            vec3 aside = mat3(toWorld) * vertexTangent.xyz;
            p.xyz += aside / max(length(aside), 0.0001) * vertexTangent.w * pixel * c.w;
            c = toClip * p;
        #endif
            gl_Position = c;
            color = vertexColor;
            tone = vec4(0.0);
            vec3 way = eye - p.xyz;
            tone.w = (length(way) - depth.x) / (depth.y - depth.x);
            deep = depth.z > 0.0 ? smoothstep(-1.6, -8.0, p.y) * 0.95 : 0.0;   // what lies deep below sinks into the haze
            vec2 fallen = p.xz - light.xz / light.y * p.y;
            shadow = vec4((fallen - mapArea.xy) / mapArea.zw, (fallen - movingArea.xy) / movingArea.zw);
            pool = (p.xz - mapArea.xy) / mapArea.zw;
        #ifndef INK
            vec3 n = mat3(toWorld) * vertexNormal;
            n /= max(length(n), 0.0001);
            tone.x = dot(n, light) * 0.5 + 0.5;
        #ifdef PROP
            // alpha: how freely light reaches this place; above .97 it glows, and what is entirely 1 always does
            float shines = step(0.98, vertexColor.a), open = mix(vertexColor.a, 0.8, shines);
            color.a = max(shines * glow, step(0.998, vertexColor.a));
            tone.x *= mix(0.45, 1.0, smoothstep(0.25, 0.75, 0.3 + 0.7 * open));
            tone.y = 1.0 - max(dot(n, way) / length(way), 0.0);
            tone.z = smoothstep(0.3, 0.6, open) * smoothstep(0.05, 0.25, dot(n, back));
        #endif
        #endif
        }
        """;

    public const string SolidFragment = """
        in vec4 color; in vec4 tone; in vec4 shadow; in vec2 pool; in float deep; out vec4 result;
        uniform vec3 sun; uniform vec3 shade; uniform vec3 rim; uniform vec3 haze; uniform vec3 depth; uniform vec3 lampColor; uniform float lampGlow;
        uniform vec4 tint;
        uniform sampler2D map;      // from above, red: shadows of what stands, green: lamp light
        uniform sampler2D moving;   // red: shadows of figures

        float ramp(float a, float b, float x) { return clamp((x - a) / (b - a), 0.0, 1.0); }

        void main() {
        #ifdef FLAT
            result = vec4(mix(color.rgb * tint.rgb * sun, haze, color.a), 1.0);
        #else
            float t = clamp(tone.w, 0.0, 1.0), mist = max(t * t * (3.0 - 2.0 * t) * depth.z, deep);
            float veil = depth.z * 0.18;   // of the shade's cool colour over the whole place, so that figures stand out from it
            vec3 lit = sun, dim = shade, self = color.rgb * tint.rgb;
        #ifdef GROUND
            vec2 fallen = texture(map, shadow.xy).rg;
        #elif defined(NIGHT)
            vec2 fallen = texture(map, pool).rg;
        #endif
        #ifdef NIGHT
            float lamp = fallen.g * lampGlow;
            lit = mix(lit, lampColor, lamp * 0.85);
            dim = mix(dim, lampColor * vec3(0.60, 0.52, 0.62), lamp * 0.7);
        #endif
        #if defined(INK)
            vec3 c = self * dim * 0.42;
        #elif defined(GROUND)
            float dark = 0.8 * ramp(0.1, 0.7, max(fallen.r, texture(moving, shadow.zw).r));
            vec3 c = self * mix(dim, lit, ramp(0.60, 0.64, tone.x) * (1.0 - dark));
        #else
            vec3 c = self * mix(dim * mix(0.744, 1.0, ramp(0.20, 0.24, tone.x)), lit * 1.04, ramp(0.50, 0.51, tone.x));
            c = mix(c, c * 0.6 + rim * 0.62, ramp(0.52, 0.58, tone.y) * tone.z * 0.35);
            c = mix(c, self, color.a);
            mist *= 1.0 - 0.6 * color.a;
            veil *= 1.0 - color.a;
        #endif
            result = vec4(mix(mix(c, shade, veil), haze, mist), tint.a);
        #endif
        }
        """;

    /// <summary>One triangle over the whole viewport.</summary>
    public const string ScreenVertex = """
        in vec3 vertexPosition; out vec2 at;
        void main() { at = vertexPosition.xy; gl_Position = vec4(vertexPosition.xy, 0.9999, 1.0); }
        """;

    public const string ResizeVertex = """
        in vec3 vertexPosition; uniform vec2 part; out vec2 uv;
        void main() { uv = (vertexPosition.xy * 0.5 + 0.5) * part; gl_Position = vec4(vertexPosition.xy, 0.9999, 1.0); }
        """;

    /// <summary>
    /// Where there is no graphics card, nothing but this very line is recognized as a copy, which takes a quarter of the time.
    /// </summary>
    public const string ResizeFragment = """
        in vec2 uv; out vec4 result; uniform sampler2D picture; void main() { result = texture(picture, uv); }
        """;

    /// <summary>Haze at the horizon, the sky's own colour above, one round sun or moon, stars when lamps burn.</summary>
    public const string SkyFragment = """
        in vec2 at; out vec4 result;
        uniform vec3 forward; uniform vec3 right; uniform vec3 up;   // right and up as long as half the picture at distance 1
        uniform vec3 haze; uniform vec3 sky; uniform vec3 disc; uniform vec3 discAt; uniform float lampGlow;
        void main() {
            vec3 ray = normalize(forward + right * at.x + up * at.y);
            float low = 1.0 - clamp(ray.y / 0.36, 0.0, 1.0);
            vec3 c = mix(sky, haze, low * low * vec3(low * 0.5 + 0.5, 1.0, 1.0));   // red goes first, so dusk turns blue above
            float away = distance(ray, discAt), halo = max(1.0 - away / 0.24, 0.0);
            c = mix(c, disc * vec3(1.0, 0.9, 0.76), halo * halo * halo * 0.85);
            c = mix(c, disc, clamp((0.036 - away) * 1000.0, 0.0, 1.0));
        #ifdef NIGHT
            vec2 cell = vec2(ray.x / (abs(ray.x) + abs(ray.z) + 0.001) * 34.0 + step(ray.z, 0.0) * 70.0, ray.y * 30.0) + 40.0;
            vec2 spot = fract(floor(cell) * vec2(0.3183, 0.3679));
            spot = fract((spot.x * 37.0 + spot.y * 53.0 + 3.0) * (spot.yx + vec2(7.3, 5.9)));
            float star = clamp(1.3 - length(fract(cell) - 0.1 - spot * 0.8) * 32.0, 0.0, 1.0) * max(fract(spot.x * 91.0) * 2.0 - 1.0, 0.0);
            c += star * (1.0 - low * low) * smoothstep(0.6, 1.0, lampGlow);
        #endif
            result = vec4(c, 1.0);
        }
        """;

    /// <summary>Flattens everything on to the ground along the light, seen from straight above.</summary>
    public const string ShadowVertex = """
        in vec3 vertexPosition; in vec3 vertexNormal;
        uniform mat4 toWorld; uniform vec3 light; uniform vec4 mapArea; uniform float swell;   // metres that a thing grows on all sides
        void main() {
            vec3 p = (toWorld * vec4(vertexPosition, 1.0)).xyz + vertexNormal / max(length(vertexNormal), 0.0001) * swell;
            vec2 fallen = p.xz - light.xz / light.y * p.y;
            gl_Position = vec4((fallen - mapArea.xy) / mapArea.zw * 2.0 - 1.0, 0.0, 1.0);
        }
        """;

    public const string ShadowFragment = """
        out vec4 result; void main() { result = vec4(1.0, 0.0, 0.0, 1.0); }
        """;

    /// <summary>One direction of a soft blur.</summary>
    public const string BlurFragment = """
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
