import { memo } from 'react';
import { type GestureResponderEvent, Pressable } from 'react-native';

type SpotProps = {
  label: string;
  x: number;
  y: number;
  width: number;
  height?: number;
  selected?: boolean;
  disabled?: boolean;
  onActivate: () => void;
};

/**
 * A cell or a key of a painted board, for screen readers and keyboards: there the board is a list of buttons. Fingers are the
 * board's own affair, so a press by one does nothing here. Places are those of the middle.
 */
export function Spot({ label, x, y, width, height = width, selected, disabled, onActivate }: SpotProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected, disabled }}
      aria-pressed={selected}
      onPress={(event) => !byFinger(event) && onActivate()}
      style={{ position: 'absolute', left: x - width / 2, top: y - height / 2, width, height }}
    />
  );
}

type NumberedSpotProps = Omit<SpotProps, 'onActivate'> & { n: number; onChoose: (n: number) => void };

/** One of many, most of which are the same after a move. */
export const NumberedSpot = memo(function NumberedSpot({ n, onChoose, ...spot }: NumberedSpotProps) {
  return <Spot {...spot} onActivate={() => onChoose(n)} />;
});

/** Only a real touch or click says where it was; browsers count its clicks. */
function byFinger({ nativeEvent }: GestureResponderEvent) {
  const { detail = 0, changedTouches } = nativeEvent as typeof nativeEvent & { detail?: number };
  return detail > 0 || changedTouches !== undefined;
}
