import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, inside, line, newPaint, type Stop, stroke } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { CLOUDS } from '../kind-lights/noise';

/** A soap bubble of radius 1 around (0, 0) in the colour of a label. Its middle is milky, so that a word can be read there. */
export function drawBubble(canvas: SkCanvas, color: string, deep: string) {
  const skin = Skia.PathBuilder.Make().addCircle(0, 0, 1).detach();
  const body: Stop[] = [
    [0, color, 0.86],
    [0.55, color, 0.88],
    [1, color, 0.96],
  ];
  canvas.drawPath(skin, around([0, -0.2], 1.25, body));
  inside(canvas, skin, () => {
    canvas.drawCircle(0, 0, 0.8, around([0, 0.02], 0.8, MILK));
    canvas.drawCircle(0.08, 0.1, 1.06, line(deep, 0.2, 0.3, 0.09)); // the far wall, in the shade
    const film = newPaint();
    film.setShader(FILM.makeShader([]));
    canvas.drawPaint(film);
  });
  const rim = across(
    [-0.7, -0.7],
    [0.7, 0.7],
    [
      [0, '#FFFFFF', 0.95],
      [0.5, '#FFFFFF', 0.25],
      [1, '#FFFFFF', 0.7],
    ],
  );
  canvas.drawCircle(0, 0, 0.98, stroke(rim, 0.03));
}

const MILK: readonly Stop[] = [
  [0, '#FFFFFF', 0.42],
  [0.5, '#FFFFFF', 0.3],
  [1, '#FFFFFF', 0],
];

/** The colours of thin soap, stronger towards the rim, and two lights: that of a window, and what comes through to the far wall. */
const FILM = compile(`${CLOUDS}
// A sickle that looks towards a point, so thick in its middle.
float sickle(float2 p, float2 towards, float thick) {
  float2 away = normalize(towards);
  float side = smoothstep(0.25, 0.95, dot(p, away) / max(length(p), 0.01));
  float outer = 1.0 - smoothstep(0.88, 0.93, length(p));
  float inner = smoothstep(0.0, 0.05, length(p + thick * away) - 0.91);
  return side * outer * inner;
}

half4 main(float2 p) {
  float far = length(p);
  float thick = 1.6 * far + 0.9 * clouds(p * 1.7 + 4.0) + 0.35 * p.y;
  float3 colour = mix(float3(1.0), 0.5 + 0.5 * cos(6.2832 * (thick + float3(0.0, 0.33, 0.67))), 0.55);
  float film = 0.3 * smoothstep(0.55, 1.0, far);
  float light = 0.85 * sickle(p, float2(-0.55, -0.8), 0.16) + 0.4 * sickle(p, float2(0.6, 0.75), 0.09);
  float3 both = colour * film * (1.0 - light) + light;
  return half4(half3(both), half(film + light - film * light));
}`);
