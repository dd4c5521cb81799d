/** All light comes from the upper left. */
export const LIT = `
const float3 LIGHT = float3(-0.46, -0.62, 0.64);
const float2 SIDE = float2(-0.596, -0.803);

float box(float2 p, float2 half_, float round_) {
  float2 q = abs(p) - half_ + round_;
  return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - round_;
}

// Light (more than nothing) or shade as a film that is laid over any material.
half4 film(float light, float cover) {
  float a = saturate(abs(light)) * cover;
  return light > 0.0 ? half4(half3(1.0, 0.97, 0.9) * half(a), half(a)) : half4(half3(0.05, 0.03, 0.07) * half(a), half(a));
}
`;
