import { type GestureResponderEvent, Pressable } from 'react-native';

export type SpotProps = {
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

/** Only a real touch or click says where it was; browsers count its clicks. */
function byFinger({ nativeEvent }: GestureResponderEvent) {
  const { detail = 0, changedTouches } = nativeEvent as typeof nativeEvent & { detail?: number };
  return detail > 0 || changedTouches !== undefined;
}
