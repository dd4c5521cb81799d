/**
 * For runtime shaders that draw solids: the room's light on glazed clay, from the upper left. Ways are those of the window: right, down,
 * and towards the eye.
 */
export const LIGHT = `
const float3 SUN = float3(-0.465, -0.670, 0.578);

// How much of a window a glaze mirrors there.
float pane(float2 way, float2 middle, float2 wide, float soft) {
  float2 far = abs(way - middle) - wide;
  return 1.0 - smoothstep(-soft, soft, max(far.x, far.y));
}

// colour as it is seen; open: what corners leave of the sky, sun: what shadows leave of the sun
float3 glazed(float3 colour, float3 n, float3 ray, float gloss, float open, float sun) {
  float facing = max(dot(n, SUN), 0.0) * sun;
  float sky = 0.5 - 0.5 * n.y;
  float3 light = float3(0.74, 0.68, 0.60) * facing + float3(0.50, 0.54, 0.60) * open * (0.62 + 0.38 * sky) + float3(0.15, 0.17, 0.20) * max(dot(n, float3(0.80, 0.20, 0.56)), 0.0) + float3(0.15, 0.14, 0.12) * max(n.z, 0.0) + float3(0.05, 0.045, 0.04);
  float3 matt = colour * colour * light;
  float3 r = reflect(ray, n);
  float front = smoothstep(-0.1, 0.25, r.z);
  float glint = pane(r.xy, float2(-0.40, -0.64), float2(0.15, 0.13), 0.05) + 0.35 * pane(r.xy, float2(0.46, -0.50), float2(0.06, 0.16), 0.05);
  // a long window to the left, and the bright ceiling behind us
  float sheen = 0.13 * smoothstep(0.45, 0.95, -r.x) * (1.0 - smoothstep(0.1, 0.85, abs(r.y - 0.05))) + 0.10 * (1.0 - smoothstep(-0.95, -0.55, r.y));
  float rim = pow(1.0 - clamp(-dot(ray, n), 0.0, 1.0), 4.0);
  float mirror = (0.05 + 0.5 * rim) * (0.55 - 0.45 * r.y) + sheen * (0.25 + 0.75 * sun) + (0.30 + 0.5 * rim) * glint * front * (0.4 + 0.6 * sun);
  return sqrt(matt + gloss * open * mirror);
}
`;

/** For runtime shaders: a box with round edges; `wide` is from its middle to its faces. */
export const ROUND_BOX = `
float roundBox(float3 p, float3 wide, float round) {
  float3 d = abs(p) - wide + round;
  return length(max(d, 0.0)) + min(max(d.x, max(d.y, d.z)), 0.0) - round;
}

// Which way its surface looks there.
float3 roundBoxNormal(float3 p, float3 wide, float round) {
  float3 d = abs(p) - wide + round;
  float most = max(d.x, max(d.y, d.z));
  float3 out_ = max(d, 0.0);
  if (most <= 0.0) out_ = step(float3(most), d);
  return normalize(out_ + 0.00001) * sign(p);
}

// From where to where a ray is inside a box: nowhere, if the second is less than the first.
float2 through(float3 from, float3 ray, float3 wide) {
  float3 per = 1.0 / (ray + step(abs(ray), float3(0.00001)) * 0.00002);
  float3 middle = -from * per;
  float3 reach = abs(per) * wide;
  float3 a = middle - reach;
  float3 b = middle + reach;
  return float2(max(a.x, max(a.y, a.z)), min(b.x, min(b.y, b.z)));
}
`;
