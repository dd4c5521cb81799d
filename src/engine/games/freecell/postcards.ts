import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { around, fill, inside, line, oval, shape } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';

// What is up in the village when everybody comes home: painted over its picture, which is 900 wide and 630 high. Each deal has its own.

const FRAME = Skia.RRectXY(Skia.XYWHRect(36, 36, 828, 561), 24, 24);
const SNOW: Colour = [238, 244, 252];
const LIGHTS: readonly Colour[] = [
  [255, 196, 84],
  [240, 110, 96],
  [126, 206, 158],
  [126, 176, 240],
  [236, 150, 206],
];

function glow(canvas: SkCanvas, x: number, y: number, r: number, colour: Colour, opacity = 0.8) {
  canvas.drawCircle(
    x,
    y,
    r,
    around([x, y], r, [
      [0, colour, opacity],
      [0.35, colour, 0.4 * opacity],
      [1, colour, 0],
    ]),
  );
}

/** It has snowed, and it still does. */
function winter(canvas: SkCanvas) {
  const lies = (path: string, opacity = 0.95) => {
    canvas.drawPath(shape(path), fill([30, 50, 90], 0.3, 5));
    canvas.drawPath(shape(path), fill(SNOW, opacity));
  };
  lies('M36 455 Q250 448 450 456 T864 458 V597 H536 Q520 530 440 495 Q390 475 378 455 H316 Q330 520 356 597 H36 Z', 0.86);
  lies('M36 345 Q140 318 222 332 Q226 350 232 362 Q130 350 36 362 Z M666 368 Q760 342 864 338 V352 Q760 356 668 380 Z');
  lies('M154 183 Q178 222 206 246 Q190 252 178 240 Q168 256 154 244 Q142 258 130 242 Q118 254 102 246 Q134 218 154 183 Z');
  lies(
    'M226 330 Q226 276 288 275 Q336 276 350 306 Q366 272 412 272 Q462 274 470 322 Q454 306 440 318 Q424 296 408 310 Q384 292 368 318 Q350 334 334 312 Q312 294 292 312 Q270 296 256 318 Q240 312 226 330 Z',
  );
  lies('M512 262 Q514 220 562 218 Q608 220 612 262 Q598 246 584 258 Q566 242 548 258 Q530 246 512 262 Z');
  lies('M748 204 Q770 244 800 276 Q784 280 772 268 Q760 282 746 268 Q732 280 716 270 Q732 242 748 204 Z');
  for (let n = 0; n < 70; n++) {
    canvas.drawCircle(
      40 + 820 * hash01(n),
      40 + 550 * hash01(n + 200),
      2 + 3.4 * hash01(n + 400),
      fill(WHITE, 0.55 + 0.4 * hash01(n + 600)),
    );
  }
}

/** Somebody in the red house has a birthday. */
function birthday(canvas: SkCanvas) {
  const strings = [
    [188, 214, 408, 256],
    [408, 256, 608, 232],
    [608, 232, 748, 208],
  ];
  for (const [x0, y0, x1, y1] of strings) {
    canvas.drawPath(shape(`M${x0} ${y0} Q${(x0 + x1) / 2} ${Math.max(y0, y1) + 56} ${x1} ${y1}`), line([20, 24, 44], 3, 0.8));
    for (let n = 1; n < 7; n++) {
      const t = n / 7;
      const x = (1 - t) ** 2 * x0 + t * (1 - t) * (x0 + x1) + t * t * x1;
      const y = (1 - t) ** 2 * y0 + 2 * t * (1 - t) * (Math.max(y0, y1) + 56) + t * t * y1;
      const colour = LIGHTS[(n + x0) % LIGHTS.length];
      glow(canvas, x, y + 7, 26, colour, 0.6);
      canvas.drawOval(oval(x, y + 8, 6, 8), fill(mix(colour, WHITE, 0.25)));
    }
  }
  for (const [n, x, y] of [
    [0, 456, 348],
    [1, 486, 318],
    [3, 496, 372],
  ]) {
    const colour = LIGHTS[n];
    canvas.drawPath(shape(`M${x} ${y + 26} Q${x - 14} ${y + 60} 462 452`), line([250, 244, 230], 2, 0.8));
    canvas.drawOval(
      oval(x, y, 20, 25),
      around([x - 6, y - 9], 32, [
        [0, mix(colour, WHITE, 0.6)],
        [0.5, colour],
        [1, mix(colour, BLACK, 0.3)],
      ]),
    );
  }
}

/** Fireworks, without a reason. */
function fireworks(canvas: SkCanvas) {
  for (const [n, x, y, r] of [
    [0, 300, 128, 74],
    [3, 452, 92, 48],
    [1, 150, 108, 50],
    [4, 736, 120, 60],
  ]) {
    const colour = LIGHTS[n];
    glow(canvas, x, y, 1.5 * r, colour, 0.5);
    for (let ray = 0; ray < 16; ray++) {
      const turn = (ray / 16) * 2 * Math.PI + 0.2 * n;
      const far = r * (0.86 + 0.2 * hash01(ray + 20 * n));
      const [dx, dy] = [Math.cos(turn), Math.sin(turn)];
      canvas.drawLine(x + 0.3 * far * dx, y + 0.3 * far * dy, x + far * dx, y + far * dy + 4, line(colour, 2.6, 0.85));
      canvas.drawCircle(x + far * dx, y + far * dy + 4, 3.6, fill(mix(colour, WHITE, 0.6)));
    }
  }
}

/** A cat sits on the red roof, and there are fireflies. */
function summer(canvas: SkCanvas) {
  const fur = fill([24, 24, 40]);
  canvas.drawPath(
    shape('M262 282 Q246 250 262 228 Q258 214 260 200 L271 210 Q280 206 289 210 L300 200 Q302 214 298 228 Q312 250 302 282 Z'),
    fur,
  );
  canvas.drawPath(shape('M300 276 Q334 268 326 236 Q322 226 314 232'), line([24, 24, 40], 8));
  for (const x of [272, 288]) canvas.drawOval(oval(x, 221, 4, 5), fill([250, 214, 96]));
  for (let n = 0; n < 26; n++) {
    const [x, y] = [50 + 800 * hash01(n + 31), 400 + 180 * hash01(n + 77)];
    glow(canvas, x, y, 17, [214, 246, 120], 0.9);
    canvas.drawCircle(x, y, 2.6, fill([250, 255, 210]));
  }
}

/** A balloon has come by, and somebody waves from it. */
function visitor(canvas: SkCanvas) {
  const stripes: readonly (readonly [number, Colour])[] = [
    [66, [232, 96, 84]],
    [42, [250, 226, 180]],
    [18, [232, 96, 84]],
  ];
  canvas.drawOval(oval(356, 134, 70, 78), fill([8, 12, 34], 0.5, 10));
  for (const [wide, colour] of stripes)
    canvas.drawOval(
      oval(350, 126, wide, 74),
      around([328, 96], 130, [
        [0, mix(colour, WHITE, 0.4)],
        [0.5, colour],
        [1, mix(colour, BLACK, 0.45)],
      ]),
    );
  for (const [from, to] of [
    [302, 334],
    [398, 366],
  ])
    canvas.drawLine(from, 180, to, 226, line([230, 210, 170], 2.4));
  canvas.drawCircle(350, 218, 10, fill([240, 196, 150]));
  canvas.drawPath(shape('M339 212 L342 198 L347 206 L350 196 L353 206 L358 198 L361 212 Z'), fill([246, 196, 70]));
  canvas.drawLine(358, 222, 376, 206, line([232, 96, 84], 6));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(331, 226, 38, 26), 6, 6), fill([176, 118, 64]));
  for (const y of [234, 243]) canvas.drawLine(333, y, 367, y, line([112, 68, 34], 2, 0.8));
}

const CARDS = [undefined, winter, fireworks, summer, visitor];

/** Draws what is up at the end of that deal, with its middle where the picture has its own, so wide. */
export const paintNews = (canvas: SkCanvas, deal: number, width: number) => paintPostcard(canvas, CARDS[deal % CARDS.length], width);

/** And what it looks like when somebody who has a birthday was home in time for it. */
export const paintParty = (canvas: SkCanvas, width: number) => paintPostcard(canvas, birthday, width);

function paintPostcard(canvas: SkCanvas, paint: ((canvas: SkCanvas) => void) | undefined, width: number) {
  if (!paint) return;
  canvas.save();
  canvas.scale(width / 900, width / 900);
  canvas.translate(-450, -315);
  inside(canvas, Skia.PathBuilder.Make().addRRect(FRAME).detach(), () => paint(canvas));
  canvas.restore();
}
