/*
 * Paints the parts of the wheel that do not depend on its ideas: the stand behind the face, a lit
 * bulb, the light over the face and the hub. Each part is built up from translucent layers, so the
 * order of the calls is part of the picture. `paintStand` works in the canvas's own coordinates
 * and moves the origin to the wheel's centre itself; the shade, the hub and the bulb expect the
 * origin to be at their middle already. Highlights lie to the upper left and shadows to the lower
 * right throughout.
 */
import { BlendMode, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, TileMode } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, newPaint, onto, placed, shape, stroke } from '@/kit/canvas/brush';
import { band, polish } from '@/kit/canvas/metal';
import { BULB_RADIUS, BULB_RING, BULBS, RIM, type WheelSize } from './layout';

const at = (angle: number, radius: number) => `${(Math.cos(angle) * radius).toFixed(2)} ${(Math.sin(angle) * radius).toFixed(2)}`;

/** The part of a ring between two angles, around (0, 0). */
export function sector(from: number, to: number, inner: number, outer: number) {
  // An SVG arc needs to be told when it spans more than half a turn, or it takes the short way
  // round. The outer arc runs clockwise and the inner one back, so `to` must be greater than
  // `from`, by less than a full turn.
  const large = to - from > Math.PI ? 1 : 0;
  const arcs = `A${outer} ${outer} 0 ${large} 1 ${at(to, outer)} L${at(to, inner)} A${inner} ${inner} 0 ${large} 0 ${at(from, inner)}`;
  return shape(`M${at(from, inner)} L${at(from, outer)} ${arcs}Z`);
}

/** The texture's grain runs from top to bottom; here it lies from left to right. */
export function grain(wood: SkImage, scale: number, opacity = 1, blend = BlendMode.SrcOver) {
  // This matrix turns the texture and not the shape that is painted. Tiles repeat both ways, so
  // the paint covers an area of any size.
  const lying = Skia.Matrix()
    .rotate(Math.PI / 2)
    .scale(scale, scale);
  const paint = newPaint(blend);
  paint.setShader(wood.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, lying));
  paint.setAlphaf(opacity);
  return paint;
}

/** What stands behind the turning face: shadow, wooden rim, and the bulbs while they are dark. */
export function paintStand(canvas: SkCanvas, wheel: WheelSize, wood: SkImage | null) {
  // The shadow has to come first: its soft ends also fade whatever is already on the canvas along
  // the right and bottom edges.
  paintShadow(canvas, wheel);
  placed(canvas, [wheel.centre.x, wheel.centre.y], 0, () => {
    paintRim(canvas, wheel, wood);
    for (let i = 0; i < BULBS; i++) {
      const angle = (i * 2 * Math.PI) / BULBS;
      const far = wheel.radius + BULB_RING;
      placed(canvas, [Math.cos(angle) * far, Math.sin(angle) * far], 0, () => paintSocket(canvas));
    }
  });
}

function paintShadow(canvas: SkCanvas, { size, height, centre, radius }: WheelSize) {
  const [x, y] = [centre.x + 0.04 * radius, centre.y + 0.08 * radius];
  // For a size of 440 the radius is 194 and the shadow ends near x = 453 and y = 478, past the
  // canvas of 440 by 458. On the left and at the top it stays inside, so only two edges need
  // fading.
  const reach = radius + 31.2;
  const shadow = around([x, y], reach, [
    [0, '#1E1208', 0.45],
    [0.86, '#1E1208', 0.32],
    [1, '#1E1208', 0],
  ]);
  band(canvas, [x, y], radius, reach, shadow);
  // It reaches beyond the canvas: let it end softly there.
  const end = [
    [0, '#000000'],
    [1, '#000000', 0],
  ] as const;
  // `DstIn` keeps what is there in proportion to the new alpha and ignores the colour, so the
  // black itself does not show.
  canvas.drawRect(Skia.XYWHRect(size - 11, 0, 12, height), onto(across([size - 11, 0], [size, 0], end), BlendMode.DstIn));
  canvas.drawRect(Skia.XYWHRect(0, height - 11, size, 12), onto(across([0, height - 11], [0, height], end), BlendMode.DstIn));
}

const MIDDLE = [0, 0] as const;
const STAVES = 8;

/** Glued from staves, so that its grain follows it round. */
function paintRim(canvas: SkCanvas, { radius }: WheelSize, wood: SkImage | null) {
  const [inner, outer] = [radius + RIM[0], radius + RIM[1]];
  // One stave is cut around the upward direction, 22.5 degrees to each side, and then turned into
  // each place. That is why the turn below adds a quarter: the first stave goes from the top to
  // the right.
  const stave = sector(-Math.PI / 2 - Math.PI / STAVES, -Math.PI / 2 + Math.PI / STAVES, inner - 2, outer);
  const [seam, lit] = [line('#1E0E04', 0.9, 0.55), line('#FFDEAA', 0.7, 0.2)];
  band(canvas, MIDDLE, inner - 2, outer, fill('#6B4A30'));
  // Without the texture no stave is painted, and the plain brown band beneath remains as the rim.
  for (let i = 0; wood && i < STAVES; i++) {
    const middle = (i * 2 * Math.PI) / STAVES;
    placed(canvas, [0, 0], middle + Math.PI / 2, () =>
      inside(canvas, stave, () => {
        // Shifts only the texture, since the stave's outline is already set, so that neighbouring
        // staves show different pieces of wood.
        canvas.translate(i * 137, i * 71);
        canvas.drawPaint(grain(wood, 0.35));
      }),
    );
  }
  for (let i = 0; i < STAVES; i++) {
    // The half step puts each seam between two staves, the first at -22.5 degrees.
    const angle = ((i - 0.5) * 2 * Math.PI) / STAVES;
    const [x, y] = [Math.cos(angle), Math.sin(angle)];
    canvas.drawLine(x * inner, y * inner, x * outer, y * outer, seam);
    canvas.drawLine(x * inner + 0.8, y * inner + 0.8, x * outer + 0.8, y * outer + 0.8, lit);
  }
  // Rounded over: bright along its back, dark to both sides, more so away from the lamp.
  const back = (share: number) => (inner + share * (outer - inner)) / outer;
  // Gradient stops are shares of the outer radius, so `back` converts a share of the rim's width.
  // With a radius of 194 the rim runs from 197 to 216.1, and its middle becomes 206.55 / 216.1,
  // about 0.956.
  const round = around([0, 0], outer, [
    [back(0), '#180A02', 0.5],
    [back(0.3), '#FFD696', 0.1],
    [back(0.5), '#FFE2AA', 0.22],
    [back(0.72), '#180A02', 0.05],
    [1, '#180A02', 0.6],
  ]);
  band(canvas, MIDDLE, inner - 2, outer, round);
  const lamp = across(
    [-outer, -outer],
    [outer, outer],
    [
      [0.1, '#FFE2B0', 0.3],
      [0.45, '#FFE2B0', 0],
      [0.6, '#180A02', 0],
      [0.95, '#180A02', 0.42],
    ],
  );
  band(canvas, MIDDLE, inner - 2, outer, lamp);
  const lip = across(
    [-inner, -inner],
    [inner, inner],
    [
      [0.1, '#7A5626'],
      [0.4, '#D9B671'],
      [0.62, '#F8E7BC'],
      [0.9, '#A47C3C'],
    ],
  );
  // The brass is laid down to 4.3 beyond the radius and the dark band then covers it up to 2.6,
  // which leaves a bright lip 1.7 wide. In the other order the dark gap would vanish.
  band(canvas, MIDDLE, radius - 3, inner + 1.3, lip);
  band(canvas, MIDDLE, radius - 3, inner - 0.4, fill('#3A2614'));
}

function paintSocket(canvas: SkCanvas) {
  // Painted from the largest circle to the smallest, each leaving a narrow ring of the one before:
  // shadow, brass, dark gap, glass.
  canvas.drawCircle(0.6, 1, BULB_RADIUS + 1.6, fill('#1E0E04', 0.5));
  const brass = across(
    [-4, -4],
    [4, 4],
    [
      [0, '#F4DFA9'],
      [0.5, '#A9803F'],
      [1, '#6A4718'],
    ],
  );
  canvas.drawCircle(0, 0, BULB_RADIUS + 1.2, brass);
  canvas.drawCircle(0, 0, BULB_RADIUS + 0.1, fill('#28180A', 0.8));
  const glass = around([-1.2, -1.5], 6.5, [
    [0, '#D9B27A'],
    [0.4, '#9A6B38'],
    [1, '#553213'],
  ]);
  canvas.drawCircle(0, 0, BULB_RADIUS, glass);
}

/** A burning bulb with its light on the wood around it. One unit is its radius. */
export function paintBulb(canvas: SkCanvas) {
  // The glow reaches four units, so at a bulb radius of 4.42 the picture needs almost 18 points to
  // each side of the middle.
  const light = around([0, 0], 4, [
    [0, '#FFCE78', 0.55],
    [0.25, '#FFC468', 0.42],
    [0.5, '#FFB454', 0.14],
    [1, '#FFAA46', 0],
  ]);
  canvas.drawCircle(0, 0, 4, light);
  const glass = around([-0.1, -0.15], 1.15, [
    [0, '#FFFFFF'],
    [0.45, '#FFF4D2'],
    [0.8, '#FFE7B0'],
    [1, '#F3B865'],
  ]);
  canvas.drawCircle(0, 0, 1, glass);
  canvas.drawOval(Skia.XYWHRect(-0.58, -0.72, 0.5, 0.34), fill('#FFFFFF', 0.9));
}

/** The light on the turning face, around (0, 0): it does not turn. */
export function paintShade(canvas: SkCanvas, { radius }: WheelSize) {
  const edge = around(MIDDLE, radius, [
    [0.6, '#281808', 0],
    [1, '#281808', 0.18],
  ]);
  canvas.drawCircle(0, 0, radius, edge);
  // The rim throws its shadow on the boards, deepest at the upper left.
  const fall = around([0.02 * radius, 0.035 * radius], 1.02 * radius, [
    [0.93, '#1E0E04', 0],
    [1, '#1E0E04', 0.5],
  ]);
  // The gradient's centre is moved to the lower right, so the upper left edge lies 1.04 radii from
  // it and gets the full shadow. The lower right edge lies at 0.96, which is 0.94 of the
  // gradient's reach and barely past its first stop.
  canvas.drawCircle(0, 0, radius + 2, fall);
  const lamp = across(
    [-radius, -radius],
    [radius, radius],
    [
      [0.1, '#FFF8E4', 0.09],
      [0.42, '#FFF8E4', 0],
      [0.62, '#321808', 0],
      [0.95, '#321808', 0.14],
    ],
  );
  canvas.drawCircle(0, 0, radius, lamp);
}

const PETALS = 8;

/** Brass with a flower on porcelain, around (0, 0). */
export function paintHub(canvas: SkCanvas, { radius, hub }: WheelSize) {
  const shadow = around([0.1 * hub, 0.17 * hub], 1.18 * hub, [
    [0.7, '#1E1208', 0.5],
    [1, '#1E1208', 0],
  ]);
  canvas.drawCircle(0.1 * hub, 0.17 * hub, 1.18 * hub, shadow);
  const plate = 0.98 * hub;
  const brass = across(
    [-0.2 * radius, -0.2 * radius],
    [0.2 * radius, 0.2 * radius],
    [
      [0, '#F8E7BC'],
      [0.5, '#D7AE5E'],
      [1, '#8E6A33'],
    ],
  );
  canvas.drawCircle(0, 0, plate, brass);
  canvas.drawCircle(0, 0, plate, polish([0, 0], 0.5));
  const rim = across(
    [-plate, -plate],
    [plate, plate],
    [
      [0.1, '#FFFCEC', 0.9],
      [0.5, '#A07432', 0.2],
      [0.9, '#462808', 0.7],
    ],
  );
  canvas.drawCircle(0, 0, plate - 0.5, stroke(rim, 1));
  for (let i = 0; i < 6; i++) {
    // Six heads, 60 degrees apart, sit at 0.8 of the hub: on the brass between the porcelain,
    // which ends at 0.62, and the plate's edge at 0.98.
    const angle = (i * Math.PI) / 3 + 0.26;
    placed(canvas, [Math.cos(angle) * 0.8 * hub, Math.sin(angle) * 0.8 * hub], 0, () => {
      canvas.drawCircle(0.4, 0.6, 0.065 * hub, fill('#3C2004', 0.55));
      const head = around([-0.5, -0.6], 0.09 * hub, [
        [0, '#FFF6D8'],
        [1, '#A67C3A'],
      ]);
      canvas.drawCircle(0, 0, 0.06 * hub, head);
    });
  }

  const cap = 0.62 * hub;
  // Dark at the upper left and light at the lower right, the reverse of the plate's rim, so the
  // porcelain looks set into the brass. Only 1.6 points of it stay visible around the cap.
  const seat = across(
    [-cap, -cap],
    [cap, cap],
    [
      [0.1, '#462808', 0.75],
      [0.9, '#FFF4D2', 0.9],
    ],
  );
  canvas.drawCircle(0, 0, cap + 1.6, seat);
  const porcelain = around([-0.04 * radius, -0.05 * radius], 0.8 * hub, [
    [0, '#FFFCF2'],
    [0.5, '#EFE3CB'],
    [1, '#C9B48C'],
  ]);
  canvas.drawCircle(0, 0, cap, porcelain);
  // The path is given in shares of the cap's radius: it starts at the middle and points up to 0.7,
  // which leaves a margin of bare porcelain.
  const petal = shape('M0 0 C-0.22 -0.22 -0.2 -0.6 0 -0.7 C0.2 -0.6 0.22 -0.22 0 0Z', cap);
  const [wash, drawn] = [fill('#E0966E', 0.26), line('#A67034', 0.8, 0.75)];
  for (let i = 0; i < PETALS; i++) {
    placed(canvas, [0, 0], (i * 2 * Math.PI) / PETALS, () => {
      canvas.drawPath(petal, wash);
      canvas.drawPath(petal, drawn);
    });
  }
  // Comes last to cover the point where the roots of all petals meet.
  canvas.drawCircle(0, 0, 0.13 * cap, fill('#D7AE5E'));
}
