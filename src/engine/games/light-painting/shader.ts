import { compile } from '@/kit/canvas/shader';

/**
 * What stands in the dark, a place or somebody in it, whose picture begins at `corner`; the film begins at `film`. `land` is the place by day, `faces` says which way everything faces, `light` what the torch has left: where it
 * came from, and how much. Of light from the left only what faces left is bright, also when the next sweep comes from the right.
 */
export const nightShader = () =>
  compile(`
uniform shader land;
uniform shader faces;
uniform shader light;
uniform float detail;
uniform float2 corner;
uniform float size;
uniform float3 film;
uniform float dusk;
uniform float print;
uniform float3 dark;

half4 main(float2 p) {
  float2 at = (p - corner) / size * detail;
  half4 own = land.eval(at);
  if (own.a < 0.004) return half4(0);
  float3 face = float3(faces.eval(at).rgb) / float(own.a);
  float3 n = float3(face.xy * 2 - 1, 0);
  n.z = sqrt(max(0.02, 1 - dot(n.xy, n.xy)));
  float3 left = float3(light.eval((p - film.xy) * film.z).rgb);
  float much = left.b;
  // a film takes up less and less: what came from straight ahead has left as much on both sides
  float2 from = 2 * (left.rg - (1 - sqrt(max(0.0, 1 - much))));
  float3 way = float3(from, sqrt(max(0.0, much * much - dot(from, from))));
  // the hand holds it a little above what it shines on
  way.y -= 0.75 * much;
  float near = face.b < 0.07 ? 0.5 : face.b;
  float moon = max(0, dot(n, float3(-0.702, -0.551, 0.451)));
  half3 colour = own.rgb / own.a;
  float3 sum = float3(colour) * (0.035 + 0.05 * moon) * (dusk + 1.6 * print) * float3(0.62, 0.66, 1.25);
  if (much > 0.004) {
    // film: it takes up light quickly, and ends in soft white
    float torch = max(0, dot(n, way) + 0.3 * much) * 0.82 + 0.06 * much;
    torch = torch * (1 + 1.8 * torch) * mix(0.3, 1.0, near) * 1.2;
    sum += float3(colour) * torch * float3(1.0, 0.83, 0.58);
    // on water and wet things it glitters
    float gleam = max(0, dot(n, normalize(way + float3(0, 0, 0.6 * much + 0.001))));
    for (int i = 0; i < 5; i++) gleam *= gleam;
    sum += gleam * much * much * 0.28 * float3(1, 0.86, 0.6);
  }
  // windows and the lantern are faint, but a long exposure finds them
  sum += step(face.b, 0.07) * float3(colour) * (0.1 * dusk + 1.1 * print) * float3(1.1, 0.85, 0.5);
  sum = 1 - exp(-1.35 * sum);
  // before the first light nobody can tell land from sky
  sum = max(sum, dark);
  return half4(half3(sum), 1) * own.a;
}`);
