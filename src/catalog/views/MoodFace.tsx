/*
 * Draws a mood as an SVG face: a disc in the mood's colour, a sheen over it, then the features
 * from `FEATURES`. Everything is placed on a 48 by 48 grid, which the view box scales to the
 * wanted size.
 */
import { memo, type ReactNode, useId } from 'react';
import Svg, { Circle, Defs, Ellipse, Path, RadialGradient, Stop } from 'react-native-svg';
import { MOODS } from '@/kit';

/**
 * `FEATURES` reads this while the module loads, so it must be declared above that table.
 */
const INK = '#2B2A22';
const BLUSH = '#E89A84';

/** The face of a mood, from 1 (awful) to 5 (great). */
export const MoodFace = memo(function MoodFace({ level, size = 48 }: { level: number; size?: number }) {
  // An id of its own for each face, so that several on one page don't share a gradient by
  // accident.
  const sheen = useId();
  // A level outside the table gets the features of 5, and one that `MOODS` lacks gets the
  // grey-violet fill.
  return (
    <Svg width={size} height={size} viewBox="0 0 48 48" aria-hidden>
      <Defs>
        <RadialGradient id={sheen} cx="36%" cy="30%" fx="36%" fy="30%" r="70%">
          <Stop offset="0" stopColor="#FFFFFF" stopOpacity={0.32} />
          <Stop offset="1" stopColor="#FFFFFF" stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Circle cx={24} cy={24} r={20} fill={MOODS.find((mood) => mood.level === level)?.color ?? '#C9C4DD'} />
      <Circle cx={24} cy={24} r={20} fill={`url(#${sheen})`} />
      {FEATURES[level] ?? FEATURES[5]}
    </Svg>
  );
});

/**
 * Built once and shared by all faces, so nothing in here may depend on props. y grows downwards:
 * the mouth of 1 bends up from 32.4 towards 27.6, a frown, and that of 4 down from 28.2 towards
 * 32.8, a smile.
 */
const FEATURES: Record<number, ReactNode> = {
  1: (
    <>
      <Eyes y={23} />
      <Stroke d="M14.6 19.2 L20 17.4" />
      <Stroke d="M33.4 19.2 L28 17.4" />
      <Stroke d="M18.6 32.4 Q24 27.6 29.4 32.4" />
    </>
  ),
  2: (
    <>
      <Eyes y={23} />
      <Stroke d="M19.8 31.2 Q24 29 28.2 31.2" />
    </>
  ),
  3: (
    <>
      <Eyes y={22.5} />
      <Stroke d="M20 30 L28 30" />
    </>
  ),
  4: (
    <>
      <Cheeks x={[14.6, 33.4]} y={28} rx={2.8} ry={1.7} opacity={0.35} />
      <Eyes y={22} />
      <Stroke d="M19 28.2 Q24 32.8 29 28.2" />
    </>
  ),
  5: (
    <>
      <Cheeks x={[14.4, 33.6]} y={27.4} rx={3} ry={1.8} opacity={0.42} />
      <Stroke d="M15.6 22.6 Q18 19.8 20.4 22.6" />
      <Stroke d="M27.6 22.6 Q30 19.8 32.4 22.6" />
      <Path d="M18.4 27.2 Q24 35.2 29.6 27.2 Z" fill={INK} stroke={INK} strokeWidth={1.6} strokeLinejoin="round" />
    </>
  ),
};

/**
 * 18 and 30 lie 6 to either side of the face's centre at 24.
 */
function Eyes({ y }: { y: number }) {
  return [18, 30].map((x) => <Circle key={x} cx={x} cy={y} r={1.9} fill={INK} />);
}

function Cheeks({ x, y, rx, ry, opacity }: { x: [number, number]; y: number; rx: number; ry: number; opacity: number }) {
  return x.map((cx) => <Ellipse key={cx} cx={cx} cy={y} rx={rx} ry={ry} fill={BLUSH} fillOpacity={opacity} />);
}

function Stroke({ d }: { d: string }) {
  return <Path d={d} fill="none" stroke={INK} strokeWidth={2.2} strokeLinecap="round" strokeLinejoin="round" />;
}
