/*
 * Lays areas for screen readers and keyboards over the places where the board, its slide and its
 * tools are. The marks in work become a spoken description, and each area hands its action to the
 * callback from outside, so nothing is kept here.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { Spot } from '../../shared/stage/Spot';
import { GUESTS } from './guests';
import { type Tool, visitOn, type Work } from './marks';
import { type Places, TOOL_REACH } from './places';
import { describe } from './words';

type SpotsProps = {
  places: Places;
  work: Work;
  tool: Tool;
  tools: readonly Tool[];
  onTake: (tool: Tool) => void;
  onPull: () => void;
  onDraw: () => void;
};

/** The board for screen readers and keyboards: what stands on it, and what a hand can do with it. */
export function Spots({ places, work, tool, tools, onTake, onPull, onDraw }: SpotsProps) {
  // Both are worked out again only when work is another array, so marks must not be added to the
  // old one.
  const label = useMemo(() => describe(work), [work]);
  const visit = useMemo(() => visitOn(work), [work]);
  const { x, y, wide, high, track } = places;
  // Only a visitor who is not warm yet lacks something. With a warm one, or none, the lower half
  // of the board offers to draw a face instead.
  const cold = visit && !visit.warm ? GUESTS[visit.guest] : undefined;
  return (
    <>
      <View
        accessible
        accessibilityRole="image"
        accessibilityLabel={label}
        accessibilityLiveRegion="polite"
        style={{ position: 'absolute', left: x, top: y, width: wide, height: high / 2 }}
      />
      <Spot
        label={cold ? `Give the ${cold.name} ${cold.lacks}` : 'Draw a face'}
        x={x + wide / 2}
        y={y + 0.75 * high}
        width={wide}
        height={high / 2}
        onActivate={onDraw}
      />
      <Spot label="Pull the slide: it wipes the board" x={x + wide / 2} y={track} width={wide} height={44} onActivate={onPull} />
      {tools.map((one) => (
        <Spot
          key={one}
          label={one === 'pen' ? 'Pen' : 'Magnet'}
          x={places[one].x}
          y={places[one].y}
          width={2 * TOOL_REACH[one]}
          height={56}
          selected={one === tool}
          onActivate={() => onTake(one)}
        />
      ))}
    </>
  );
}
