import { readFileSync } from 'node:fs';
import { BlendMode, ClipOp, FilterMode, MipmapMode, type SkCanvas, Skia, type SkPath, TileMode } from '@shopify/react-native-skia';
import { across, around, fill, line, newPaint, onto, oval, type Point, polygon } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { wobble } from '@/mini-apps/mind/habit-garden/pictures';
import { mix } from '@/mini-apps/mind/habit-garden/plants';
import type { GardenSky } from '@/mini-apps/mind/habit-garden/skies';
import { type Land, sunPlace } from '@/mini-apps/mind/habit-garden/sky';
import { type SurfaceName, surfaceFiles } from '../../textures';
import { paintLeaf } from './leaf';

/** A colour texture under one lamp, as the kit's materials are lit. */
const LIT = compile(`
uniform shader albedo;
uniform shader normals;
uniform float bumpiness;
uniform float4 tint;

half4 main(float2 p) {
  float3 n = float3(normals.eval(p).rgb) * 2.0 - 1.0;
  n = normalize(float3(n.xy * bumpiness, n.z));
  float3 l = normalize(float3(-0.5, -0.6, 0.85));
  float diffuse = saturate(dot(n, l));
  float3 lit = float3(albedo.eval(p).rgb) * tint.rgb * (0.45 + 0.75 * diffuse);
  return half4(half3(saturate(lit) * tint.a), half(tint.a));
}`);

// In this workshop a picture of the app is the name of its file.
function imageOf(file: string) {
  const image = Skia.Image.MakeImageFromEncoded(Skia.Data.fromBytes(new Uint8Array(readFileSync(file))));
  if (!image) throw new Error(`${file} cannot be read`);
  return image;
}

type Surface = {
  texture: SurfaceName;
  scale: number;
  bumpiness?: number;
  /** Turns it by a quarter, moved down so far that the seams of the boards fall outside. */
  lying?: number;
};

function paintSurface(canvas: SkCanvas, where: SkPath, { tint }: GardenSky, { texture, scale, bumpiness = 1, lying }: Surface) {
  const size = Skia.Matrix();
  if (lying !== undefined) {
    size.translate(0, lying);
    size.rotate(Math.PI / 2);
  }
  size.scale(scale, scale);
  const tiles = surfaceFiles(texture).map((picture) =>
    imageOf(picture).makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.Linear, size),
  );
  const paint = newPaint();
  paint.setShader(LIT.makeShaderWithChildren([bumpiness, ...tint], tiles));
  canvas.drawPath(where, paint);
}

const rect = (x: number, y: number, width: number, height: number) => Skia.XYWHRect(x, y, width, height);

function rounded(x: number, y: number, width: number, height: number, r: number) {
  return Skia.PathBuilder.Make()
    .addRRect({ rect: rect(x, y, width, height), rx: r, ry: r })
    .build();
}

const farRidge = ({ W, GH }: Land, x: number) =>
  0.5 * GH - 0.1 * GH - 0.045 * GH * Math.sin((5.2 * x) / Math.max(1, W) + 1) - 0.012 * GH * Math.sin((13 * x) / Math.max(1, W));
const nearRidge = ({ W, GH }: Land, x: number) => 0.5 * GH - 0.02 * GH - 0.035 * GH * Math.sin((3.4 * x) / Math.max(1, W) + 2.2);

function ridge(W: number, bottom: number, height: (x: number) => number) {
  const points: Point[] = [[0, bottom]];
  for (let x = 0; x <= W + 6; x += 6) points.push([x, height(x)]);
  return polygon([...points, [W, bottom]]);
}

/** Hills, meadow and the bed of soil: all that never moves. */
export function paintLand(canvas: SkCanvas, land: Land) {
  const { W, GH, sky, night } = land;
  const horizon = 0.5 * GH;
  const far = ridge(W, horizon + 12, (x) => farRidge(land, x));
  const farther = ridge(W, horizon + 4, (x) => farRidge(land, W - 0.8 * x + 40) - 0.035 * GH);
  canvas.drawPath(
    farther,
    across(
      [0, 0.3 * GH],
      [0, horizon],
      [
        [0, mix(sky.hillFar[0], sky.sky[2], 0.62)],
        [1, mix(sky.hillFar[1], sky.sky[2], 0.5)],
      ],
    ),
  );
  canvas.drawPath(
    far,
    across(
      [0, horizon - 0.17 * GH],
      [0, horizon],
      [
        [0, sky.hillFar[0]],
        [1, sky.hillFar[1]],
      ],
    ),
  );
  paintFields(canvas, land, far);
  paintTrees(canvas, land);
  const [haze, thick] = sky.haze;
  const band = rect(0, horizon - 0.08 * GH, W, 0.12 * GH);
  canvas.drawRect(
    band,
    onto(
      across(
        [0, band.y],
        [0, band.y + band.height],
        [
          [0, haze, 0],
          [0.5, haze, thick],
          [1, haze, 0],
        ],
      ),
    ),
  );
  paintMeadow(canvas, land);
  paintBed(canvas, land);
  if (night) return;
  const [cx, cy] = sunPlace(land); // sunlight drifts over the land below it
  canvas.drawCircle(
    cx,
    cy,
    0.75 * GH,
    onto(
      around([cx, cy], 0.75 * GH, [
        [0, sky.glow, 0.42],
        [0.5, sky.glow, 0.12],
        [1, sky.glow, 0],
      ]),
    ),
  );
}

function paintFields(canvas: SkCanvas, land: Land, far: SkPath) {
  const { W, GH, sky } = land;
  canvas.save();
  canvas.clipPath(far, ClipOp.Intersect, true);
  for (let i = 0; i < 12; i++) {
    const x = W * (0.5 + 0.56 * wobble(i + 5));
    const y = farRidge(land, x) + GH * (0.045 + 0.03 * wobble(i + 0.1));
    const [a, b] = [W * (0.11 + 0.04 * wobble(i)), GH * (0.016 + 0.006 * wobble(i + 0.3))];
    const tilt = 0.3 * b * wobble(i + 0.8);
    const field = polygon([
      [x - a, y + tilt],
      [x - 0.5 * a, y - b],
      [x + 0.9 * a, y - b - tilt],
      [x + 0.6 * a, y + b],
    ]);
    canvas.drawPath(field, fill(i % 3 ? mix(sky.hillFar[0], '#F2E9A8', 0.25) : sky.trees, i % 3 ? 0.4 : 0.2, 0.006 * GH));
    canvas.drawPath(
      polygon(
        [
          [x - a, y + tilt],
          [x + 0.6 * a, y + b],
        ],
        false,
      ),
      line(sky.trees, 0.006 * GH, 0.4, 0.002 * GH),
    );
  }
  canvas.restore();
}

function paintTrees(canvas: SkCanvas, land: Land) {
  const { W, GH, sky, night } = land;
  const [sunX] = sunPlace(land);
  for (let i = 0; i < 22; i++) {
    const x = (((47 * i) % 100) / 100) * W;
    const y = farRidge(land, x);
    const r = GH * (0.018 + ((13 * i) % 7) / 300);
    const towardsSun = Math.sign(sunX - x) || 1;
    canvas.drawOval(oval(x + 0.4 * r, y + 0.55 * r, 2 * r, 0.45 * r), onto(fill(mix(sky.trees, '#1E3A34', 0.3), 0.5, 0.2 * r)));
    for (const [cx, cy, size] of [
      [x + 0.9 * r, y - 0.2 * r, 0.8 * r],
      [x, y - 0.6 * r, r],
    ]) {
      // A crown is many smaller rounds of leaves, the lit ones in front.
      const dark = mix(sky.trees, '#1E3A34', night ? 0.25 : 0.16);
      canvas.drawCircle(cx, cy, 0.86 * size, fill(dark));
      for (let k = 0; k < 26; k++) {
        const a = 2.4 * k;
        const out = 0.9 * Math.sqrt((k + 0.5) / 26);
        const [dx, dy] = [out * Math.cos(a), out * Math.sin(a)];
        const light = Math.max(0, Math.min(1, 0.42 + 0.5 * (0.6 * dx * towardsSun - 0.8 * dy) + 0.2 * wobble(i + k)));
        const colour = mix(dark, mix(sky.trees, sky.sun[1], night ? 0.12 : 0.34), light);
        canvas.drawCircle(cx + dx * size, cy + dy * size, size * (0.2 + 0.05 * wobble(k + i)), fill(colour, 0.85));
      }
    }
  }
}

const FLOWERS = ['#FFFFFF', '#FFE27A', '#F6A8C4', '#C9B4F4', '#FFFFFF', '#FF9C7A'];

function paintMeadow(canvas: SkCanvas, land: Land) {
  const { W, GH, sky, night } = land;
  const hill = ridge(W, GH, (x) => nearRidge(land, x));
  canvas.save();
  // Lit textures take most of the time that painting takes: none where the bed will hide them.
  canvas.clipRect(rect(0.05 * W, 0.63 * GH, 0.9 * W, GH), ClipOp.Difference, false);
  canvas.clipRect(rect(0, 0, W, 0.94 * GH), ClipOp.Intersect, false);
  paintSurface(canvas, hill, sky, { texture: 'grass', scale: 0.35 });
  canvas.restore();
  canvas.save();
  canvas.clipPath(hill, ClipOp.Intersect, true);
  const top = 0.42 * GH;
  canvas.drawRect(
    rect(0, top, W, 0.6 * GH),
    across(
      [0, top],
      [0, GH],
      [
        [0, sky.hillMid[0], 0.78],
        [0.3, mix(sky.hillMid[0], sky.hillMid[1], 0.6), 0.55],
        [1, '#000000', 0.18],
      ],
    ),
  );
  // Light and shade lie across the meadow in long patches.
  for (let i = 0; i < 18; i++) {
    const [x, y] = [W * (0.5 + 0.6 * wobble(i + 9)), GH * (0.53 + 0.05 * wobble(i + 0.6))];
    const patch = oval(x, y, W * (0.13 + 0.05 * wobble(i)), GH * 0.008);
    canvas.drawOval(
      patch,
      fill(i % 2 ? mix(sky.hillMid[0], sky.sun[1], 0.4) : mix(sky.hillMid[1], '#173A2C', 0.5), i % 2 ? 0.4 : 0.3, 0.01 * GH),
    );
  }
  canvas.restore();
  for (let x = -2; x < W + 4; x += 2.3) {
    const [y, h] = [nearRidge(land, x) + 1, 2.6 + 1.6 * wobble(x)];
    canvas.drawLine(x, y, x + 1.2 * wobble(x + 0.5), y - h, line(mix(sky.hillMid[0], sky.tuft, 0.4 + 0.4 * wobble(x)), 0.8, 0.8));
  }
  for (let i = 0; i < 240; i++) {
    const near = ((i * 61) % 240) / 240;
    const x = W * (0.5 + 0.52 * wobble(i + 20));
    const y = nearRidge(land, x) + 4 + (0.6 * GH - nearRidge(land, x) - 4) * near;
    const size = 0.45 + 0.85 * near;
    const colour = FLOWERS[(i * 7) % 6];
    canvas.drawLine(x, y, x + 0.5, y + 3.2 * size, line(sky.tuft, 0.5 * size, 0.8));
    const tone = night ? mix(colour, '#3A4C74', 0.62) : mix(colour, sky.glow, 0.15);
    canvas.drawOval(oval(x, y, size, 0.75 * size), fill(tone, 0.55 + 0.4 * near));
  }
  for (let i = 0; i < 30; i++) paintTuft(canvas, land, (((61 * i) % 100) / 100) * W, 0.585 * GH + ((17 * i) % 5) + 8, i);
}

function paintTuft(canvas: SkCanvas, { sky }: Land, x: number, y: number, seed: number) {
  for (let i = 0; i < 9; i++) {
    const lean = i / 4 - 1;
    const v = wobble(seed * 9 + i);
    const colour = mix(sky.tuft, i % 3 ? sky.hillMid[0] : sky.sun[1], 0.15 + 0.2 * Math.abs(v));
    paintLeaf(canvas, {
      at: [x + 4 * lean, y],
      angle: -Math.PI / 2 + 0.42 * lean + 0.12 * v,
      length: 17 - 4 * Math.abs(lean) + 3 * v,
      width: 0.95,
      form: 'needle',
      curl: 0.8 * lean,
      colours: [mix(sky.tuft, '#16382A', 0.35), colour],
      shade: sky.tuft,
      shadow: 0,
      plain: true,
    });
  }
}

function paintBed(canvas: SkCanvas, land: Land) {
  const { W, GH, sky, night } = land;
  const [x, y, width, height] = [0.035 * W, 0.6 * GH, 0.93 * W, 0.33 * GH];
  canvas.drawPath(rounded(x - 2, y + 3, width + 4, height + 2, 16), fill('#0E1A0E', 0.5, 4));
  canvas.drawRect(
    rect(0.02 * W, y + height - 4, 0.96 * W, 0.05 * GH),
    across(
      [0, y + height - 4],
      [0, y + height + 0.05 * GH],
      [
        [0, '#140C06', 0.45],
        [1, '#140C06', 0],
      ],
    ),
  );

  const frame = rounded(x, y, width, height, 14);
  canvas.save();
  canvas.clipRect(rect(x + 14, y + 12, width - 28, height - 24), ClipOp.Difference, false);
  paintSurface(canvas, frame, sky, { texture: 'planks-weathered', scale: 0.32 });
  canvas.save();
  canvas.clipPath(frame, ClipOp.Intersect, true);
  for (const [from, to] of [
    [y, y + 7],
    [y + height - 8, y + height],
  ])
    paintSurface(
      canvas,
      polygon([
        [x, from],
        [x + width, from],
        [x + width - 8, to],
        [x + 8, to],
      ]),
      sky,
      { texture: 'planks-weathered', scale: 0.32, lying: from + 3 },
    );
  canvas.drawRect(
    rect(x, y, width, height),
    across(
      [0, y],
      [0, y + height],
      [
        [0, '#FFF0D7', 0.28],
        [0.5, '#000000', 0.05],
        [1, '#000000', 0.3],
      ],
    ),
  );
  canvas.restore();
  canvas.restore();
  canvas.drawPath(rounded(x + 0.6, y + 0.6, width - 1.2, height - 1.2, 13.4), line('#FFF5E1', 1, night ? 0.18 : 0.4));

  const [sx, sy, sw, sh] = [x + 7, y + 6, width - 14, height - 12];
  const soil = rounded(sx, sy, sw, sh, 9);
  paintSurface(canvas, soil, sky, { texture: 'dirt', scale: 0.3, bumpiness: 1.3 });
  canvas.save();
  canvas.clipPath(soil, ClipOp.Intersect, true);
  const tone = (colour: string) => mix(colour, '#1B2740', night ? 0.55 : 0);
  canvas.drawPath(soil, fill(tone('#3A2414'), 0.6)); // compost hides most of the stones
  // Raked furrows, wider apart towards the front, and the clods that the rake left.
  for (let row = 0; row < 7; row++) {
    const ry = sy + sh * (0.1 + 0.9 * (row / 6.6) ** 1.25);
    const wave = (dy: number) => Array.from({ length: 40 }, (_, i): Point => [sx + (sw * i) / 39, ry + dy + 1.3 * wobble(i * 0.37 + row)]);
    canvas.drawPath(polygon(wave(0), false), line('#150C06', 3 + 0.55 * row, 0.3, 2));
    canvas.drawPath(polygon(wave(4 + 0.5 * row), false), line(tone('#C99E74'), 2 + 0.4 * row, 0.2, 1.6));
  }
  for (let i = 0; i < 300; i++) {
    const near = Math.abs(wobble(i + 0.13));
    const [cx, cy] = [sx + sw * (0.5 + 0.5 * wobble(i)), sy + 4 + (sh - 4) * near];
    const r = (0.5 + 1.3 * Math.abs(wobble(i + 0.77)) ** 3) * (0.6 + 0.7 * near);
    const stone = i % 37 === 0;
    canvas.drawOval(oval(cx + 0.4 * r, cy + 0.7 * r, 1.3 * r, 0.8 * r), fill('#0E0703', 0.4));
    canvas.drawOval(
      oval(cx, cy, 1.25 * r, 0.85 * r),
      around([cx - 0.5 * r, cy - 0.5 * r], 1.9 * r, [
        [0, tone(stone ? '#A89C8C' : '#7E5C40')],
        [1, tone(stone ? '#5E554A' : '#3A2618')],
      ]),
    );
  }
  canvas.drawRect(
    rect(sx, sy, sw, 0.07 * GH),
    across(
      [0, sy],
      [0, sy + 0.07 * GH],
      [
        [0, '#000000', 0.55],
        [1, '#000000', 0],
      ],
    ),
  );
  canvas.drawRect(
    rect(sx, sy, 12, sh),
    across(
      [sx, 0],
      [sx + 12, 0],
      [
        [0, '#000000', 0.4],
        [1, '#000000', 0],
      ],
    ),
  );
  canvas.drawPath(soil, line('#120A05', 3, 0.55, 1.5));
  canvas.restore();
  for (const cx of [x + 5, x + width - 5])
    for (const cy of [y + 12, y + height - 12]) {
      canvas.drawCircle(cx, cy, 1.5, fill(tone('#4A3C30')));
      canvas.drawCircle(cx - 0.4, cy - 0.4, 0.6, fill(tone('#D8C8B0'), 0.8));
    }
}

/** Grass and a weathered plank along the front edge. */
export function paintFront(canvas: SkCanvas, land: Land) {
  const { W, GH, sky, night } = land;
  const base = 0.94 * GH;
  const tip = mix(sky.tuft, '#E8F2C0', night ? 0.05 : 0.3);
  for (let i = 0; i < 132; i++) {
    const j = Math.floor(i / 3); // each blade brings two finer ones
    const fine = i % 3 > 0;
    const x = (j / 43) * W + ((7 * j) % 5) - 2 + (fine ? 5 * wobble(i) : 0);
    const h = GH * (0.03 + ((29 * j) % 9) / 200) * (fine ? 0.75 + 0.25 * wobble(i) : 1);
    const lean = (((11 * j) % 7) - 3) * 1.4 * (fine ? -0.8 : 1);
    const angle = -Math.PI / 2 + Math.atan2(lean, h) * 0.7;
    paintLeaf(canvas, {
      at: [x, base + 2],
      angle,
      length: h + 2,
      width: fine ? 0.9 : 1.7,
      form: 'needle',
      curl: lean * 0.07,
      colours: [mix(sky.tuft, '#0F2E20', 0.45), mix(tip, sky.tuft, 0.3 + 0.3 * wobble(i + 0.2))],
      shade: mix(sky.tuft, '#0F2E20', 0.4),
      shadow: 0,
      plain: true,
    });
  }
  // Clover and small daisies between the blades.
  for (let i = 0; i < 13; i++) {
    const [x, y] = [W * (0.5 + 0.5 * wobble((i >> 2) + 3.3)) + 13 * wobble(i), base - GH * (0.026 + 0.018 * wobble(i + 0.5))];
    canvas.drawLine(x, y, x + 1, base, line(sky.tuft, 0.8));
    const white = night ? '#8C9CC4' : mix('#FFFFFF', sky.glow, 0.2);
    for (let p = 0; p < 9; p++) {
      const a = (p / 9) * 2 * Math.PI + i;
      canvas.drawOval(oval(x + 2 * Math.cos(a), y + 1.6 * Math.sin(a), 0.95, 0.8), fill(i % 3 ? white : mix(white, '#F08CB4', 0.5)));
    }
    canvas.drawCircle(x, y, 0.95, fill(night ? '#A89A6A' : '#FFC93C'));
  }
  const top = 0.935 * GH;
  const plank = polygon([
    [0, top],
    [W, top],
    [W, GH + 2],
    [0, GH + 2],
  ]);
  canvas.drawRect(
    rect(0, top - 4, W, 5),
    across(
      [0, top - 4],
      [0, top + 1],
      [
        [0, '#0A140A', 0],
        [1, '#0A140A', 0.4],
      ],
    ),
  );
  paintSurface(canvas, plank, sky, { texture: 'planks-weathered', scale: 0.4, lying: top - 4 });
  canvas.drawRect(
    rect(0, top, W, 0.07 * GH),
    across(
      [0, top],
      [0, GH],
      [
        [0, '#FFF0D7', night ? 0.14 : 0.3],
        [1, '#000000', 0.3],
      ],
    ),
  );
  canvas.drawRect(rect(0, top, W, 1.2), fill(night ? '#9FB4DC' : '#FFF6E2', night ? 0.35 : 0.6));
  for (const x of [0.045 * W, 0.955 * W]) {
    canvas.drawCircle(x, top + 0.033 * GH, 2, fill('#2A2018', 0.8));
    canvas.drawCircle(x - 0.5, top + 0.033 * GH - 0.6, 0.8, fill('#E8DCC8', night ? 0.3 : 0.7));
  }
}

/** Four rounds and a bar, as a cloud piles up: puffs upon puffs, lit from above, its flat foot in the shade. */
export function paintCloud(canvas: SkCanvas, { sky }: Land, s: number, seed: number) {
  const [light, shaded] = sky.cloud;
  const rounds: [x: number, y: number, r: number][] = [
    [0, 0, 14],
    [16, -9, 19],
    [36, -2, 15],
    [50, 4, 10],
  ];
  canvas.scale(s, s);
  const soft = (opacity: number, colour: string, blur: number) => fill(colour, opacity, blur);
  canvas.drawPath(rounded(-8, 0, 68, 13, 7), soft(0.75, mix(light, shaded, 0.55), 3));
  for (const [x, y, r] of rounds) canvas.drawCircle(x, y, 0.9 * r, soft(0.9, mix(light, shaded, 0.3), 1.6));
  for (let i = 0; i < 110; i++) {
    const [x, y, r] = rounds[i % 4];
    const a = Math.PI * (1.5 + 0.85 * wobble(i + seed));
    const out = r * Math.sqrt(Math.abs(wobble(i + 0.4 + seed))) * 0.86;
    const [px, py] = [x + out * Math.cos(a), Math.min(9, y + out * Math.sin(a) * 0.95 + 1)];
    const height = Math.max(0, Math.min(1, (9 - py) / 30));
    canvas.drawCircle(px, py, r * (0.2 + 0.1 * wobble(i)), soft(0.42, mix(shaded, light, Math.min(1, 0.3 + 1.2 * height)), 0.7));
  }
  canvas.drawRect(
    rect(-30, -40, 120, 70),
    onto(
      across(
        [0, -6],
        [0, 15],
        [
          [0, shaded, 0],
          [1, shaded, 0.6],
        ],
      ),
      BlendMode.SrcATop,
    ),
  );
}
