import { memo, useId } from 'react';
import Svg, { Circle, Defs, Ellipse, G, Line, Path, RadialGradient, Stop } from 'react-native-svg';
import { BLUSH, FACE_BASE, FACE_DEEP, FACE_INK, FACE_LIGHT, geom } from './faces';

/** The face's radius in a drawing that reaches from −1 to 1. */
const R = 0.92;

/** A small, still face for a mood from 1 to 5. */
export const MiniFace = memo(function MiniFace({ level, size, dim = false }: { level: number; size: number; dim?: boolean }) {
  const skin = useId();
  const { k, w, y0, open, brow, eyeH, cheek } = geom(level);
  const ends = R * (y0 - 0.4 * k);
  const line = `M${-w * R} ${ends}Q0 ${R * (y0 + 1.7 * k)} ${w * R} ${ends}`;
  return (
    <Svg width={size} height={size} viewBox="-1 -1 2 2" opacity={dim ? 0.5 : 1} aria-hidden>
      <Defs>
        <RadialGradient id={skin} gradientUnits="userSpaceOnUse" cx={-0.3} cy={-0.4} fx={-0.3} fy={-0.4} r={1.6}>
          <Stop offset={0} stopColor={FACE_LIGHT[level - 1]} />
          <Stop offset={0.5} stopColor={FACE_BASE[level - 1]} />
          <Stop offset={1} stopColor={FACE_DEEP[level - 1]} />
        </RadialGradient>
      </Defs>
      <Circle r={R} fill={`url(#${skin})`} />
      {[-1, 1].map((side) => (
        <G key={side}>
          {cheek > 0 && <Ellipse cx={0.55 * side} cy={0.14} rx={0.15} ry={0.08} fill={BLUSH} opacity={0.55 * cheek} />}
          <Ellipse cx={0.36 * R * side} cy={-0.12 * R} rx={0.1 * R} ry={0.13 * R * eyeH} fill={FACE_INK} />
          {brow > 0 && (
            <Line
              x1={0.19 * R * side}
              y1={-R * (0.42 + 0.11 * brow)}
              x2={0.44 * R * side}
              y2={-R * (0.42 - 0.04 * brow)}
              stroke={FACE_INK}
              strokeWidth={0.07 * R}
              strokeLinecap="round"
              opacity={brow}
            />
          )}
        </G>
      ))}
      {open > 0 && <Path d={`${line}Q0 ${R * (y0 + k * (1.7 + 1.4 * open))} ${-w * R} ${ends}Z`} fill={FACE_INK} />}
      <Path d={line} fill="none" stroke={FACE_INK} strokeWidth={0.09 * R} strokeLinecap="round" />
    </Svg>
  );
});
