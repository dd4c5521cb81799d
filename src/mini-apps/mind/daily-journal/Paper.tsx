/*
 * Draws one sheet of paper, `w` by `h`, for a given `PaperKind`. Gradient, grain, shading, margin
 * and holes are recorded into two pictures that are replayed until the size or the paper changes.
 * The pictures are separate so that the cloth of the linen paper, which is a component, can lie
 * between them. A dim wash may go over both, and the rim is stroked last, outside the clip. The
 * ruled lines are left to whatever draws the text.
 */
import { Fill, Group, Picture, RoundedRect, rect, rrect } from '@shopify/react-native-skia';
import { memo, useMemo } from 'react';
import { Material, useAppTheme, useMaterial } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { across, around, fill, line } from '@/kit/canvas/brush';
import { record } from '@/kit/canvas/still';
import { layGrain } from '../paperGrain';

export type PaperKind = {
  /** From the upper left to the foot. */
  bg: readonly [string, string];
  line: string;
  margin: string;
  ink: string;
  /** Of the placeholder. */
  faint: string;
  hole: string;
  /** At the lower right, towards the edges, and the edge itself. */
  shades: { corner: string; edges: string; rim: string };
  grain: number;
  /**
   * Here it switches the margin's two lines and nothing else: the holes are punched in unruled
   * paper too.
   */
  ruled: boolean;
};

const DAYLIGHT = { corner: 'rgba(90,60,20,0.1)', edges: 'rgba(120,90,40,0.08)', rim: 'rgba(120,90,40,0.14)' };

/**
 * `Paper` compares with these very objects to find the night and linen papers, so pass an entry
 * itself: a copy would lose its cloth or get the evening wash.
 */
export const PAPERS: Record<'cream' | 'night' | 'linen', PaperKind> = {
  cream: {
    bg: ['#FFFDF6', '#F5ECD8'],
    line: 'rgba(110,140,200,0.28)',
    margin: 'rgba(230,120,120,0.55)',
    ink: '#262A38',
    faint: '#857D6C',
    hole: '#E4D9C2',
    shades: DAYLIGHT,
    grain: 0.032,
    ruled: true,
  },
  night: {
    bg: ['#24303F', '#18212C'],
    line: 'rgba(170,200,230,0.16)',
    margin: 'rgba(230,150,130,0.38)',
    ink: '#EEF0EA',
    faint: '#7D8A99',
    hole: '#10161E',
    shades: { corner: 'rgba(0,0,0,0.22)', edges: 'rgba(0,0,0,0.25)', rim: 'rgba(255,255,255,0.08)' },
    grain: 0.026,
    ruled: true,
  },
  linen: {
    bg: ['#F7F3EC', '#ECE4D6'],
    line: 'rgba(120,100,80,0)',
    margin: 'rgba(0,0,0,0)',
    ink: '#2F2A26',
    faint: '#82786A',
    hole: '#DDD3C3',
    shades: DAYLIGHT,
    grain: 0.032,
    ruled: false,
  },
};

/**
 * The clip and the rim both take this radius. If they differed, paper would show outside the rim
 * or fall short of it at the corners.
 */
export const CORNER = 18;

/** Where the margin's two lines stand, and how wide and strong they are. */
const MARGIN = [
  [40, 1.5, 1],
  [44, 0.6, 0.6],
] as const;
const HOLE = { every: 30, y: 12, r: 5 };

/** In a dark room, paper as bright as by day would dazzle. */
const LAMPLIGHT = 'rgba(138,98,56,0.16)';

type PaperProps = { w: number; h: number; paper: PaperKind };

/** A sheet from a notebook, with the holes of its binding along the top. The lines to write on are the writing's. */
export const Paper = memo(function Paper({ w, h, paper }: PaperProps) {
  // The night paper is dark already, so it gets no wash over it.
  const evening = useAppTheme().mode === 'dark' && paper !== PAPERS.night;
  const pulp = useMemo(() => paintPulp(w, h, paper), [w, h, paper]);
  const print = useMemo(() => paintPrint(w, h, paper), [w, h, paper]);
  return (
    <Backdrop>
      <Group clip={rrect(rect(0, 0, w, h), CORNER, CORNER)}>
        <Picture picture={pulp} />
        {paper === PAPERS.linen && <Cloth />}
        <Picture picture={print} />
        {evening && <Fill color={LAMPLIGHT} />}
      </Group>
      <RoundedRect x={0.5} y={0.5} width={w - 1} height={h - 1} r={CORNER} color={paper.shades.rim} style="stroke" strokeWidth={1} />
    </Backdrop>
  );
});

function Cloth() {
  // Hooks can't be called conditionally, so the cloth is a component of its own: the material is
  // asked for when the linen paper is shown, and until it is ready the plain gradient stands
  // alone.
  const linen = useMaterial('linen');
  return linen.ready && <Material material={linen} scale={0.2} bumpiness={0.7} tint={[1.05, 1.02, 0.96, 0.34]} />;
}

const paintPulp = (w: number, h: number, { bg }: PaperKind) =>
  record((canvas) => {
    const [pale, deep] = bg;
    canvas.drawPaint(
      across(
        [0, 0],
        [0.4 * w, h],
        [
          [0, pale],
          [1, deep],
        ],
      ),
    );
  });

const paintPrint = (w: number, h: number, { grain, shades, margin, hole, ruled }: PaperKind) =>
  record((canvas) => {
    layGrain(canvas, 'page', 0, grain);
    canvas.drawPaint(
      across(
        [0.55 * w, 0.6 * h],
        [w, h],
        [
          [0, shades.corner, 0],
          [1, shades.corner],
        ],
      ),
    );
    if (ruled) {
      for (const [x, width, strength] of MARGIN) {
        const ink = line(margin, width);
        // Scales the alpha that the colour already has instead of replacing it. On cream the
        // second line gets 0.55 × 0.6 = 0.33.
        ink.setAlphaf(ink.getColor()[3] * strength);
        canvas.drawLine(x, 0, x, h, ink);
      }
    }
    // Keeps the last hole's centre at least 40 from the right edge. A width of 360 gives floor(320
    // / 30) = 10 holes, the last at x = 300; below a width of 70 there are none.
    const holes = Math.floor((w - 40) / HOLE.every);
    for (let i = 1; i <= holes; i++) {
      canvas.drawCircle(HOLE.every * i, HOLE.y, HOLE.r, fill(hole));
      canvas.drawCircle(HOLE.every * i, HOLE.y + 1, HOLE.r, line('rgba(0,0,0,0.12)', 1));
    }
    canvas.drawPaint(
      around([w / 2, 0.4 * h], 0.8 * Math.max(w, h), [
        [0, shades.edges, 0],
        [1, shades.edges],
      ]),
    );
  });
