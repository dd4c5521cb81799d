/**
 * A cube of jelly seen from the front and a little from above. Places are in half edges from its middle,
 * before it is bent: the mesh bends what is painted here.
 */
export const SKIN_SHADER = `
uniform float2 away;   // from the front to the far side
uniform float2 sun;    // towards the light
uniform float2 lag;    // how far the light inside is behind
uniform float3 bright;
uniform float3 deep;
uniform float pixel;
uniform float lit;

const float ROUND = 0.3;

float box(float2 p) {
  float2 q = abs(p) - (1.0 - ROUND);
  return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - ROUND;
}

float2 outward(float2 p) {
  float2 q = max(abs(p) - (1.0 - ROUND), 0.0001);
  return sign(p) * normalize(q);
}

half4 main(float2 p) {
  float front = box(p);
  float body = front;
  if (front > -pixel) {
    for (int i = 1; i <= 5; i++) body = min(body, box(p - away * (float(i) / 5.0)) + 0.0096 * float(i));
  }
  float cover = clamp(0.5 - body / pixel, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);

  // the front: flat in the middle, round towards its edges
  float edge = clamp(1.0 + front / 0.3, 0.0, 1.0);
  float2 out2 = outward(p);
  float facing = dot(out2, sun);
  float roll = edge * edge;
  float shine = 0.5 + 0.5 * facing;

  // light that came in at the top gathers at the far lower corner, and hangs behind when the cube moves
  float2 heart = p + sun * 0.42 - lag * 1.6;
  float glow = exp(-dot(heart, heart) * 1.9);
  float2 core = p + sun * 0.05 - lag * 0.8;
  float depth = exp(-dot(core, core) * 0.9);
  float3 colour = mix(bright, deep, 0.25 + 0.6 * depth);
  colour = mix(colour, bright * 1.05 + float3(0.05, 0.04, 0.0), min(1.0, 0.8 + 1.4 * (1.0 - lit)) * glow);
  // the outer coat is thin, and paler than the heart
  float3 coat = mix(mix(deep, bright, 0.6), mix(bright, float3(1.0), 0.45), shine);
  colour = mix(colour, coat, 0.3 * smoothstep(0.1, 0.75, edge) + 0.5 * roll);

  // the far edges, seen through the body
  float far = box((p - away * 0.9 - lag * 0.5) * 1.1);
  colour += (bright - deep) * 0.3 * exp(-abs(far + 0.05) * 16.0) * (1.0 - roll);

  // three bubbles of air
  float3 air = float3(length(p - float2(0.36, 0.3) - lag * 1.1) - 0.05, length(p - float2(0.22, 0.5) - lag * 1.3) - 0.03, length(p - float2(-0.4, 0.12) - lag) - 0.036);
  float bubble = min(air.x, min(air.y, air.z));
  colour += 0.2 * smoothstep(0.022, 0.0, abs(bubble)) + 0.05 * smoothstep(0.0, -0.02, bubble);

  // the top and the sides
  float alpha = 0.95 - 0.1 * glow - 0.14 * (5.0 * lit - 4.0) * smoothstep(0.1, 0.9, edge);
  float side = smoothstep(-pixel, pixel, front);
  if (side > 0.0) {
    float2 q = p;
    for (int i = 0; i < 3; i++) q -= away * clamp(box(q) / max(0.08, dot(outward(q), away)), 0.0, 1.0);
    float2 n = outward(q);
    float back = clamp(length(p - q) / max(0.01, length(away)), 0.0, 1.0);
    float up = 0.5 + 0.5 * dot(n, sun);
    float3 wall = mix(mix(deep, bright, 0.45), bright * 0.8 + 0.26, up * up);
    wall = mix(wall, bright + 0.2, 0.3 * back);
    colour = mix(colour, wall, side);
    alpha = mix(alpha, 0.86, side);
  }

  // at night the skin is dim, and the light inside is not
  colour *= mix(1.0, lit, 1.0 - 0.9 * glow);

  // the wet shine: a window with its bar, mirrored in the edges that face the light
  float along = abs(out2.x) > abs(out2.y) ? p.y * sign(-sun.y) : p.x * sign(-sun.x);
  float strip = smoothstep(0.16, 0.26, edge) * smoothstep(0.74, 0.62, edge);
  float second = smoothstep(-0.26, -0.22, along);
  float fade = smoothstep(0.2, 0.1, along) * mix(1.0, 0.6 * smoothstep(0.55, 0.8, facing), second);
  float gap = smoothstep(0.0, 0.04, abs(along + 0.24) - 0.03);
  float spark = strip * smoothstep(0.3, 0.95, facing) * fade * gap;
  colour = mix(colour, mix(bright, float3(1.0), 0.8), spark * (0.4 + 0.6 * lit));
  // where front and top meet, the skin is thin and holds light
  colour += 0.13 * smoothstep(0.8, 1.0, edge) * (1.0 - side) * smoothstep(0.2, 1.0, facing);
  colour += 0.15 * lit * smoothstep(0.66, 0.9, edge) * smoothstep(1.0, 0.92, edge) * smoothstep(0.4, 1.0, -facing);
  colour = clamp(colour, 0.0, 1.0);
  return half4(half3(colour * alpha), half(alpha)) * half(cover);
}
`;
