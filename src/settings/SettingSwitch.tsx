/*
 * Hands each change to the caller first, then gives the selection haptic for it.
 */
import { haptics } from '@/kit';
import { Toggle, type ToggleProps } from '@/kit/controls/Toggle';

/** The on/off control of a setting. */
export function SettingSwitch({ onChange, ...rest }: ToggleProps) {
  const change = (on: boolean) => {
    onChange(on);
    haptics.selection();
  };
  return <Toggle {...rest} onChange={change} />;
}
