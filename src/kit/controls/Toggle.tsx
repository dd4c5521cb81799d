import { Switch, View, type ViewProps } from 'react-native';
import { useTheme } from '../look/theme';

const THUMB = '#FFFFFF';
/** The browser's switch has another colour while it is on. */
const BROWSER_THUMB = { activeThumbColor: THUMB };

export type ToggleProps = { value: boolean; onChange: (on: boolean) => void; label: string; disabled?: boolean };

/** The phone's switch, in the colours of its place. It shows `value`: a change that is not kept snaps back. */
export function Toggle({ value, onChange, label, disabled }: ToggleProps) {
  const theme = useTheme();
  return (
    <Switch
      {...BROWSER_THUMB}
      value={value}
      onValueChange={onChange}
      disabled={disabled}
      accessibilityLabel={label}
      trackColor={{ false: theme.surface3, true: theme.accent }}
      thumbColor={THUMB}
    />
  );
}

/** Only to look at: the row around it is the switch, for fingers and for readers. */
export const ShownToggle = ({ value }: Pick<ToggleProps, 'value'>) => (
  <View {...UNHEARD} style={{ pointerEvents: 'none' }}>
    <Toggle label="" value={value} onChange={() => {}} />
  </View>
);

/** A browser would still lead the keyboard there. */
const UNHEARD = { 'aria-hidden': true, importantForAccessibility: 'no-hide-descendants', inert: true } as ViewProps;
