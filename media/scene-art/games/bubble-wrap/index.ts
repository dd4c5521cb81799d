import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { BUBBLE_COLUMNS, BUBBLE_LOOKS, REACH } from '@/engine/games/bubble-wrap/looks';
import { SHEET_SHAPE } from '@/engine/games/bubble-wrap/sheets';
import { compile } from '@/kit/canvas/shader';

/** All light comes from the upper left. */
const LIT = `
const float2 SIDE = float2(-0.596, -0.803);

float box(float2 p, float2 half_, float round_) {
  float2 q = abs(p) - half_ + round_;
  return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - round_;
}`;

const BUBBLE = compile(`${LIT}
uniform float half_;    // of a picture, in pixels
uniform float state;    // 0 full, 1 dented, 2 popped, 3 the window that it mirrors
uniform float seed;
uniform float heart;

float dice(float n) { return fract(sin(n * 12.9898 + seed * 78.233) * 43758.5453); }

// 0 in the middle, 1 at the weld. The heart has no ridge in its middle: air rounds it off.
float rim(float2 p) {
  if (heart < 0.5) return length(p);
  float2 q = float2(1.13 * p.x, 0.16 - 1.08 * p.y);
  return sqrt(max(0.0, dot(q, q) - pow(q.x * q.x + 0.012, 0.3333) * q.y));
}

// Long soft folds, as in a bag that was crumpled and laid flat again.
float fold(float2 q, float n, float often) {
  float turn = 6.283 * dice(n);
  q = float2(cos(turn) * q.x + sin(turn) * q.y, cos(turn) * q.y - sin(turn) * q.x);
  float wave = abs(sin(often * q.y + 1.5 * sin(1.9 * q.x + 6.0 * dice(n + 1.0)) + 6.0 * dice(n + 2.0)));
  return pow(1.0 - wave, 3.0) * (0.55 + 0.45 * sin(2.6 * q.x + 6.0 * dice(n + 3.0)));
}

// How high the film stands.
float film_(float2 p) {
  float r = rim(p);
  float dome = pow(max(0.0, 1.0 - pow(r, 2.3)), 0.6);
  float turn = atan(p.y, p.x);
  if (state < 0.5 || state > 2.5) return 0.72 * dome + 0.012 * sin(3.0 * turn + 6.0 * dice(1.0)) * smoothstep(0.3, 0.9, r) * dome;
  if (state < 1.5) {
    // The thumb's hollow, and folds that run from it to the weld.
    float2 q = p - 0.12 * float2(dice(1.0) - 0.5, dice(2.0) - 0.5);
    float far = length(q);
    float folds = pow(abs(sin(2.5 * atan(q.y, q.x) + 6.0 * dice(3.0) + 0.7 * far)), 5.0);
    return 0.6 * dome - 0.42 * exp(-far * far / 0.2) - 0.035 * folds * smoothstep(0.2, 0.6, far) * dome;
  }
  // Flat: its cap lies there as a soft crooked ring inside the weld, with a few folds.
  float2 q = p - 0.2 * float2(dice(1.0) - 0.5, dice(2.0) - 0.5);
  float cap = rim(q * (1.0 + 0.16 * sin(2.0 * turn + 6.0 * dice(4.0)))) - 0.5 - 0.12 * dice(5.0);
  float ring = exp(-cap * cap / 0.007) * (0.7 + 0.3 * sin(turn + 6.0 * dice(9.0)));
  return 0.075 * ring + dome * (0.12 * fold(p, 11.0, 1.7) + 0.07 * fold(p, 17.0, 2.4));
}

half4 main(float2 at) {
  float2 p = (at / half_ - 1.0) * ${REACH};
  float r = rim(p);
  float e = 0.025;
  float2 slope = (float2(film_(p + float2(e, 0.0)), film_(p + float2(0.0, e))) - film_(p)) / e;
  float3 n = normalize(float3(-slope, 1.0));
  float2 mirror = 2.0 * n.z * n.xy;
  float inside = smoothstep(1.02, 0.97, r);

  // The window with its bars, bent by the bubble.
  float2 w = mirror - float2(-0.42, -0.52);
  w = float2(0.8 * w.x - 0.6 * w.y, 0.6 * w.x + 0.8 * w.y);
  float sharp = state > 2.5 ? 0.035 : 0.25;
  float window = smoothstep(sharp, -sharp, box(w, float2(0.29, 0.23), 0.06));
  if (state < 0.5 || state > 2.5) window *= smoothstep(0.72, 0.76, n.z); // what is steeper mirrors the floor
  if (state > 2.5) {
    window *= 1.0 - 0.65 * smoothstep(0.05, 0.015, abs(w.x));
    if (heart > 0.5) window *= smoothstep(0.0, -0.08, p.x); // one window is enough
    float a = inside * 0.94 * window;
    return half4(half3(1.0, 0.985, 0.95) * half(a), half(a));
  }

  float facing = dot(n.xy, SIDE);
  float flat_ = state > 1.5 ? 1.0 : 0.0;
  float pressed = state > 0.5 && state < 1.5 ? 1.0 : 0.0;
  float full = 1.0 - flat_ - pressed;

  // Full film is milky. Light that fell in gathers at its far side, just before it turns away into the shade.
  float across = dot(p, SIDE);
  float gathered = smoothstep(-0.1, -0.75, across) * smoothstep(0.98, 0.7, r);
  float light = full * (0.56 + 0.24 * smoothstep(-0.3, 0.75, facing) - 0.26 * smoothstep(0.1, 0.85, -facing) + 0.22 * gathered * gathered);
  // A second, weaker window behind us.
  light += full * 0.2 * smoothstep(0.06, -0.06, box(mirror - float2(0.5, -0.36), float2(0.15, 0.2), 0.07)) * smoothstep(0.72, 0.78, n.z);
  light += pressed * (0.5 + 0.38 * smoothstep(0.0, 0.75, facing) - 0.22 * smoothstep(0.0, 0.7, -facing));
  light += flat_ * (0.1 + 0.5 * smoothstep(0.06, 0.5, facing));
  float weld = smoothstep(0.045, 0.0, abs(r - 0.99));
  light = light * inside + weld * (0.12 + 0.3 * smoothstep(0.2, -0.9, across));

  float dark = inside * full * 0.55 * smoothstep(0.15, 0.95, -facing);
  dark += inside * (pressed * 0.5 * smoothstep(0.05, 0.8, -facing) + flat_ * (0.03 + 0.34 * smoothstep(0.05, 0.5, -facing)));
  float fallen = smoothstep(1.26, 0.84, rim(p + SIDE * mix(0.2, 0.03, flat_))) * (1.0 - inside);
  dark += (0.5 - 0.36 * flat_) * fallen;

  light = saturate(light);
  dark = saturate(dark) * (1.0 - light);
  return half4(half3(0.97, 0.99, 1.0) * half(light) + half3(0.04, 0.12, 0.26) * half(dark), half(light + dark));
}`);

/** Clear film, which takes its colour from whatever lies below it. `size` is the side of one look in pixels. */
function paintBubbles(shape: 'round' | 'heart', size: number) {
  return (canvas: SkCanvas) => {
    const paint = Skia.Paint();
    const looks = BUBBLE_LOOKS.flatMap(({ count }, state) => Array.from({ length: count }, (_, look) => ({ state, look })));
    looks.forEach(({ state, look }, n) => {
      paint.setShader(BUBBLE.makeShader([size / 2, state, look + 1, shape === 'heart' ? 1 : 0]));
      canvas.save();
      canvas.translate((n % BUBBLE_COLUMNS) * size, Math.floor(n / BUBBLE_COLUMNS) * size);
      canvas.drawRect(Skia.XYWHRect(0, 0, size, size), paint);
      canvas.restore();
    });
  };
}

/** The film between the bubbles: only the light and shade of its soft folds. */
const FILM = compile(`
const float2 SIDE = float2(-0.596, -0.803);
uniform float2 size;

float fold(float2 q, float turn, float often, float n) {
  q = float2(cos(turn) * q.x + sin(turn) * q.y, cos(turn) * q.y - sin(turn) * q.x);
  float wave = abs(sin(often * q.y + 1.3 * sin(1.4 * q.x + n) + 0.5 * sin(3.3 * q.x + 2.0 * n)));
  return (1.0 - wave * wave) * (1.0 - wave) * (0.5 + 0.5 * sin(1.7 * q.x + 3.0 * n));
}
float height(float2 p) { return fold(p, 0.5, 1.7, 1.0) + 0.7 * fold(p, -0.7, 2.6, 4.0) + 0.5 * fold(p, 1.4, 3.1, 7.0); }

half4 main(float2 at) {
  float2 p = at / size.x * 5.5;
  float h = height(p);
  float slope = dot(float2(height(p + float2(0.03, 0.0)), height(p + float2(0.0, 0.03))) - h, SIDE) / 0.03;
  float2 u = at / size;
  float light = 0.13 * smoothstep(0.0, 3.2, -slope) + 0.11 * smoothstep(0.4, 0.0, abs(u.x + 0.55 * u.y - 0.62));
  float dark = 0.1 * smoothstep(0.0, 3.2, slope);
  return half4(half3(0.78, 0.91, 1.0) * half(light), half(light + dark));
}`);

const film = {
  width: 120,
  height: Math.round(120 * SHEET_SHAPE),
  quality: 88,
  draw(canvas: SkCanvas) {
    const paint = Skia.Paint();
    paint.setShader(FILM.makeShader([film.width, film.height]));
    canvas.drawPaint(paint);
  },
};

const SIDE = 192;
const sheet = (shape: 'round' | 'heart') => ({
  width: BUBBLE_COLUMNS * SIDE,
  height: 3 * SIDE,
  quality: 76,
  draw: paintBubbles(shape, SIDE),
});

export const pictures = { 'wrap-bubbles': sheet('round'), 'wrap-hearts': sheet('heart'), 'wrap-film': film };
