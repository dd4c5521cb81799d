/*
 * Draws one of several patterns in translucent white, stretched over its parent. `Motif` takes
 * `kind` as an index into `DRAWINGS` and hands the width and height to the component found there.
 * `AppArt` gets that index from a hash modulo `MOTIFS`.
 */
import { memo, useId } from 'react';
import { StyleSheet } from 'react-native';
import Svg, { Circle, Defs, Path, Pattern, Rect } from 'react-native-svg';

type Size = { w: number; h: number };

/** A light pattern over a drawn picture: its sizes follow the longer side, its places both sides. */
export const Motif = memo(function Motif({ kind, w, h }: Size & { kind: number }) {
  // `kind` must be a whole number from 0 to `MOTIFS - 1`; any other finds no component, and
  // rendering fails.
  const Shapes = DRAWINGS[kind];
  return (
    <Svg width={w} height={h} style={StyleSheet.absoluteFill}>
      <Shapes w={w} h={h} />
    </Svg>
  );
});

const white = (opacity: number) => `rgba(255,255,255,${opacity})`;

function Rings({ w, h }: Size) {
  const m = Math.max(w, h);
  // Wider rings are fainter: for a longer side of 100 the radii are 32, 54, 76 and 98, the
  // opacities 0.3 down to 0.12.
  return [0, 1, 2, 3].map((ring) => (
    <Circle
      key={ring}
      cx={0.92 * w}
      cy={0.06 * h}
      r={(0.32 + 0.22 * ring) * m}
      fill="none"
      stroke={white(0.3 - 0.06 * ring)}
      strokeWidth={Math.max(1, 0.012 * m)}
    />
  ));
}

function Dots({ w, h }: Size) {
  const id = useId();
  const m = Math.max(w, h);
  // One dot in the middle of each tile: with a longer side of 90, tiles of 10 with dots at 5, 15,
  // 25 and so on.
  return (
    <>
      <Defs>
        <Pattern id={id} width={m / 9} height={m / 9} patternUnits="userSpaceOnUse">
          <Circle cx={m / 18} cy={m / 18} r={Math.max(1, 0.011 * m)} fill={white(0.38)} />
        </Pattern>
      </Defs>
      <Rect width={w} height={h} fill={`url(#${id})`} />
    </>
  );
}

/**
 * Each band reaches down to the bottom edge, so they overlap and the white grows denser there.
 */
const BANDS = [
  { base: 0.7, swing: 0.08, opacity: 0.16 },
  { base: 0.8, swing: 0.06, opacity: 0.18 },
  { base: 0.9, swing: 0.05, opacity: 0.2 },
];

function Waves({ w, h }: Size) {
  return BANDS.map(({ base, swing, opacity }) => {
    const [middle, above, below] = [base * h, (base - swing) * h, (base + swing) * h];
    // Ends at 1.05 of the width, past the right edge, so that the end of the curve stays out of
    // sight.
    const crest = `C${0.25 * w} ${above} ${0.5 * w} ${below} ${0.75 * w} ${middle} C${w} ${above} ${w} ${above} ${1.05 * w} ${middle}`;
    return <Path key={base} d={`M0 ${middle} ${crest} L${w} ${h} L0 ${h} Z`} fill={white(opacity)} />;
  });
}

function Blobs({ w, h }: Size) {
  const m = Math.max(w, h);
  return (
    <>
      <Circle cx={0.08 * w} cy={0.1 * h} r={0.42 * m} fill={white(0.2)} />
      <Circle cx={0.98 * w} cy={0.96 * h} r={0.36 * m} fill={white(0.16)} />
      <Circle cx={0.82 * w} cy={0.2 * h} r={0.08 * m} fill={white(0.28)} />
    </>
  );
}

/**
 * `x` is also the key, so no two stars may share it.
 */
const STARS = [
  { x: 0.16, y: 0.2, arm: 0.09, opacity: 0.45 },
  { x: 0.86, y: 0.3, arm: 0.06, opacity: 0.38 },
  { x: 0.74, y: 0.84, arm: 0.1, opacity: 0.32 },
  { x: 0.26, y: 0.8, arm: 0.045, opacity: 0.4 },
];

function Sparkles({ w, h }: Size) {
  const m = Math.max(w, h);
  return (
    <>
      {STARS.map((star) => {
        const [x, y, arm] = [star.x * w, star.y * h, star.arm * m];
        const inward = `Q${x} ${y}`; // the sides curve towards the centre
        // From the top tip clockwise through the four tips and back.
        const outline = `M${x} ${y - arm} ${inward} ${x + arm} ${y} ${inward} ${x} ${y + arm} ${inward} ${x - arm} ${y} ${inward} ${x} ${y - arm} Z`;
        return <Path key={star.x} d={outline} fill={white(star.opacity)} />;
      })}
      <Circle cx={0.55 * w} cy={0.14 * h} r={0.015 * m} fill={white(0.5)} />
    </>
  );
}

/**
 * The order matters: a hash of 12 gives 12 % 5 = 2, `Waves`. A sixth drawing would make it 12 % 6
 * = 0, `Rings`, so adding one changes the pattern of many entries.
 */
const DRAWINGS = [Rings, Dots, Waves, Blobs, Sparkles];

export const MOTIFS = DRAWINGS.length;
