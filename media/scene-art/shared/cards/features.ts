import type { Look } from '@/engine/shared/cards/looks';
import { suitAt } from '@/engine/shared/cards/suits';
import { type Brush, disc, type Guide, leaf } from './clay';

export type Person = { paint(brush: Brush, look: Look): void; crown?(brush: Brush): void };
export type Courts = Record<'jack' | 'queen' | 'king', Person>;

export const ROUND = 'M50 45C65 45 73 55 73 70C73 87 62 98 50 98C38 98 27 87 27 70C27 55 35 45 50 45Z';
export const LONG = 'M50 43C63 43 70.5 53 70.5 67C70.5 84 60 101 50 101C40 101 29.5 84 29.5 67C29.5 53 37 43 50 43Z';
export const HEART = 'M50 45C65 45 73 54 73 67C73 84 57 99 50 99C43 99 27 84 27 67C27 54 35 45 50 45Z';
export const BROAD = 'M50 45C65 45 72 53 72 67C72 80 71 91 61 96C54 99 46 99 39 96C29 91 28 80 28 67C28 53 35 45 50 45Z';

const SHOULDERS = 'M1 156C1 122 20 110 37 105Q50 112 63 105C80 110 99 122 99 156Z';
export const SLIM = 'M11 156C11 126 22 112 38 105.6Q50 113 62 105.6C78 112 89 126 89 156Z';

export function neck({ clay }: Brush, skin: string) {
  clay('M40 88H60V108C60 116 40 116 40 108Z', skin, { cast: 0.3, shine: 0.3 });
}

export function ears({ clay, flat }: Brush, skin: string, y = 73) {
  for (const x of [26.5, 73.5]) {
    clay(disc(x, y, 4.4, 6), skin, { cast: 0.25 });
    flat(disc(x, y + 0.5, 2, 3.4), '#7A2E28', 0.22, 1);
  }
}

type Features = { nose?: string; cheeks?: string; blush?: number; socket?: number };

/** The head with all that does not move in it; eyes and mouth come later. */
export function head(
  { clay, flat, inside }: Brush,
  outline: string,
  { eyes, skin, mouth }: Look,
  { nose, cheeks = '#D2493F', blush = 0.34, socket = 0.2 }: Features = {},
) {
  clay(outline, skin, { thick: 2, cast: 0.42, shine: 0.7 });
  const [left, right, y, radius] = eyes;
  inside(outline, () => {
    flat(disc(28, 52, 20, 18), '#FFF3DC', 0.24, 9);
    flat(disc(76, 88, 16, 26), '#5A2430', 0.2, 8);
    for (const x of [left - 3, right + 3]) flat(disc(x, y + radius + 5.5, 6.4, 4.4), cheeks, blush, 3);
    for (const x of [left, right]) flat(disc(x, y, radius + 2, radius + 2), '#6B2B2B', socket, 1.8);
    flat(disc(mouth[0], mouth[1] + 4.6, 6, 1.8), '#5A2430', 0.16, 1.6);
  });
  const bulb =
    nose ??
    `M50 ${y + 1}C52 ${y + 6} 55.4 ${y + 8} 55 ${y + 11.2}C54.4 ${y + 14.6} 45.6 ${y + 14.6} 45 ${y + 11.2}C44.6 ${y + 8} 48 ${y + 6} 50 ${y + 1}Z`;
  flat(bulb, '#6B2B2B', 0.3, 1.6);
  clay(bulb, skin, { thick: 1, cast: 0.22, shine: 0.9 });
  inside(bulb, () => flat(disc(50, y + 12, 6, 4), cheeks, blush * 0.9, 1.8));
}

/** Eyeballs of white clay, set in: pupils and lids are drawn over them. */
export function eyeballs({ clay }: Brush, { eyes: [left, right, y, radius] }: Look) {
  for (const x of [left, right]) clay(disc(x, y, radius), '#FBF6EA', { thick: 0.9, cast: 0.3, shine: 0.4 });
}

export function smile({ line }: Brush, { mouth: [x, y, width] }: Look, colour: string, bend = 3, slant = 0) {
  line(`M${x - width / 2} ${y - slant}Q${x} ${y + bend} ${x + width / 2} ${y + slant}`, 1.7, colour, 0.92);
}

/** Lips, the upper one darker, as the light comes from above. */
export function lips({ flat, line }: Brush, { mouth: [x, y, width] }: Look, colour: string) {
  const w = width / 2;
  flat(
    `M${x - w} ${y}C${x - w * 0.5} ${y - 2.8} ${x - 1} ${y - 3} ${x} ${y - 1.8}C${x + 1} ${y - 3} ${x + w * 0.5} ${y - 2.8} ${x + w} ${y}C${x + w * 0.5} ${y + 4.4} ${x - w * 0.5} ${y + 4.4} ${x - w} ${y}Z`,
    colour,
    0.95,
  );
  line(`M${x - w} ${y}Q${x} ${y + 1.4} ${x + w} ${y}`, 0.7, '#4A1820', 0.75);
  line(`M${x - w * 0.4} ${y + 2}H${x + w * 0.2}`, 0.9, '#FFFFFF', 0.35, 0.4);
}

export function brows(
  { locks }: Brush,
  { eyes: [left, right, y, radius] }: Look,
  tones: readonly string[],
  { rise = 3.6, tilt = 0, thick = 1, lift = 0 } = {},
) {
  for (const [x, side] of [
    [left, -1],
    [right, 1],
  ] as const) {
    const [inner, outer] = [x - side * radius * 0.85, x + side * radius * 1.15];
    const top = y - radius - rise - (side > 0 ? lift : 0);
    const hair = (d: number): Guide => [
      inner,
      top + tilt + d,
      x - side * 2,
      top - 1.6 + d * 0.8,
      x + side * 2,
      top - 2 + d * 0.6,
      outer,
      top + 1.6 - tilt * 0.5 + d * 0.2,
    ];
    locks([hair(-thick), hair(thick)], tones, 26, 0.55);
  }
}

/** Cloth with a scatter of suits woven in. */
export function robe({ clay, inside, flat, rand }: Brush, colour: string, suit: number, woven: string, outline = SHOULDERS) {
  clay(outline, colour, { thick: 2, shine: 0.4 });
  inside(outline, () => {
    for (let row = 0; row < 6; row++)
      for (let column = 0; column < 10; column++)
        flat(suitAt(suit, column * 11 + (row % 2) * 5.5, 108 + row * 9, 4.4, rand() * 16 - 8), woven, 0.5);
    flat(disc(86, 142, 26, 26), '#2A1420', 0.28, 9);
  });
}

export function ermine({ clay, flat, inside, rand, locks }: Brush, suit: number, ink: string) {
  const fur = 'M10 124C14 112 28 104 38 101Q50 113 62 101C72 104 86 112 90 124C78 121 66 124 50 126C34 124 22 121 10 124Z';
  clay(fur, '#F4EBDA', { thick: 2.4, shine: 0.5 });
  inside(fur, () => {
    const guides: Guide[] = [8, 24, 40, 50, 60, 76, 92].map((x) => [x * 0.6 + 20, 98, x * 0.8 + 10, 108, x, 116, x * 1.06 - 3, 128]);
    locks(guides, ['#CDBFAA', '#E6DAC6', '#FFFFFF'], 260, 0.5);
  });
  for (const [x, y] of [
    [18, 117],
    [29, 112],
    [40, 119],
    [60, 119],
    [71, 112],
    [82, 117],
  ] as const)
    flat(suitAt(suit, x, y, 5.4, rand() * 30 - 15), ink, 0.95);
}

/** A band with points, as wide as a head. `points`: x, height and what sits on top. */
export function goldCrown(
  { clay, flat, inside, line }: Brush,
  tips: readonly (readonly [number, number])[],
  suit: number,
  jewel: string,
  gold = '#DDA23A',
) {
  let edge = `M28.5 50L${tips[0].join(' ')}`;
  for (let i = 1; i < tips.length; i++) {
    const [x, y] = tips[i];
    edge += `Q${(tips[i - 1][0] + x) / 2} 46 ${x} ${y}`;
  }
  const body = `${edge}L71.5 50Q50 57 28.5 50Z`;
  clay(body, gold, { thick: 1.5, shine: 1.7, cast: 0.45 });
  inside(body, () => {
    flat('M30 20L44 20L36 60H26Z', '#FFF0B8', 0.4, 2.4);
    flat('M62 20L76 20L76 60H60Z', '#7A3A14', 0.3, 3);
    line('M28 45.4Q50 52.4 72 45.4', 0.8, '#8A4A16', 0.6);
    line('M28 46.4Q50 53.4 72 46.4', 0.6, '#FFF0B8', 0.7);
  });
  for (const [x, y] of tips) clay(disc(x, y, 2.4), jewel, { thick: 0.8, shine: 2 });
  clay(suitAt(suit, 50, 40.6, 8), jewel, { thick: 0.7, shine: 1.6 });
}

export const GINGER = ['#7E2F14', '#B04A1C', '#D26A2A', '#EE9A4E'];
export const WHITE_HAIR = ['#A9A6A2', '#CFCBC4', '#EDEAE2', '#FFFFFF'];
export const BLACK_HAIR = ['#14121C', '#231F2C', '#37323F', '#5C5566'];
/** Brows in a dark face: warmer than hair that the sky shines on. */
export const DARK_BROWS = ['#120C10', '#1E1416', '#33242A'];
export const BROWN_HAIR = ['#3A2014', '#5C3520', '#7C4C2C', '#A6713F'];
export const GOLD_HAIR = ['#A06A24', '#CB9138', '#E6B75A', '#F8DC94'];
export const GREY_HAIR = ['#77757C', '#9C9AA0', '#C4C2C4', '#EDEBE8'];

export function base(brush: Brush, tones: readonly string[], svg: string) {
  brush.clay(svg, tones[1], { thick: 2, shine: 0.4 });
}

/** Hair behind a king's head, that also looks combed when the crown is off. */
export function mane(brush: Brush, tones: readonly string[]) {
  const hair = 'M50 39C66 39 78 48 79 66C80 80 77 90 73 98H27C23 90 20 80 21 66C22 48 34 39 50 39Z';
  base(brush, tones, hair);
  brush.inside(hair, () => {
    for (const side of [-1, 1]) {
      const g = (d: number): Guide => [
        50 + side * 2,
        40 + d,
        50 + side * (20 - d * 0.4),
        40 + d,
        50 + side * (31 - d),
        58 + d,
        50 + side * (25 - d * 0.6),
        98,
      ];
      brush.locks([g(-2), g(3), g(9)], tones, 150, 0.9);
    }
  });
}

export function tiara({ clay }: Brush, suit: number, jewel: string, gold = '#E3AE48') {
  clay('M32 45C36 36 41 38 43 34C46 36 48 29 50 25C52 29 54 36 57 34C59 38 64 36 68 45Q50 38 32 45Z', gold, { thick: 1.1, shine: 1.9 });
  clay(suitAt(suit, 50, 35.4, 6.4), jewel, { thick: 0.6, shine: 2 });
  for (const [x, y] of [
    [43, 33.4],
    [57, 33.4],
    [50, 24.4],
  ] as const)
    clay(disc(x, y, 1.5), '#FBF3E2', { thick: 0.5, shine: 2 });
}

export function rose({ clay, line }: Brush, x: number, y: number) {
  clay(leaf(x + 3, y + 5, 9, 70), '#5C8A4A', { thick: 0.8 });
  clay(disc(x, y, 6.4), '#CB3B3B', { thick: 1.2 });
  line(`M${x - 4} ${y + 1}q1 4 5 3.4t3-5.4t-5.6-2.4t-1.4 4t3.6 .8`, 0.9, '#7E1C24', 0.8);
}

export function flower({ clay }: Brush, x: number, y: number, colour: string) {
  for (let i = 0; i < 5; i++) clay(disc(x + Math.cos(i * 1.257) * 2, y + Math.sin(i * 1.257) * 2, 1.5), colour, { thick: 0.4, cast: 0.3 });
  clay(disc(x, y, 1.1), '#D9932F', { thick: 0.3 });
}

/** A gap-toothed grin. */
export function grin({ flat, line, inside }: Brush, { mouth: [x, y, width] }: Look) {
  const w = width / 2;
  const open = `M${x - w} ${y - 1}Q${x} ${y + 1.6} ${x + w} ${y - 1}Q${x + w * 0.5} ${y + 6} ${x} ${y + 6}Q${x - w * 0.5} ${y + 6} ${x - w} ${y - 1}Z`;
  flat(open, '#6B1F24');
  inside(open, () => {
    flat(`M${x - w} ${y - 3}H${x - 0.5}V${y + 2.6}H${x - w}ZM${x + 0.5} ${y - 3}H${x + w}V${y + 2.6}H${x + 0.5}Z`, '#FFF8EA');
    flat(disc(x, y + 6, 3, 2), '#D9605A');
  });
  line(`M${x - w} ${y - 1}Q${x} ${y + 1.6} ${x + w} ${y - 1}`, 0.7, '#6B1F24');
}
