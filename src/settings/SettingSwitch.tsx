import { Switch } from 'react-native';
import { haptics, useTheme } from '@/kit';

const THUMB = '#FFFFFF';
/** The browser's switch has another colour while it is on. */
const BROWSER_THUMB = { activeThumbColor: THUMB };

export type SettingSwitchProps = { value: boolean; onChange: (on: boolean) => void; label: string; disabled?: boolean };

/** The on/off control of a setting. It shows `value`: a change that is not kept snaps back. */
export function SettingSwitch({ value, onChange, label, disabled }: SettingSwitchProps) {
  const theme = useTheme();
  return (
    <Switch
      {...BROWSER_THUMB}
      value={value}
      onValueChange={(on) => {
        onChange(on);
        haptics.selection();
      }}
      disabled={disabled}
      accessibilityLabel={label}
      trackColor={{ false: theme.surface3, true: theme.accent }}
      thumbColor={THUMB}
    />
  );
}
