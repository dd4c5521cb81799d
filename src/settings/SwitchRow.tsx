import { Row } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { SettingSwitch } from './SettingSwitch';

type SwitchRowProps = {
  title: string;
  subtitle?: string;
  /** What the switch is called, where the title does not read well. */
  label?: string;
  value: boolean;
  onChange: (on: boolean) => void;
};

export const SwitchRow = ({ title, subtitle, label = title, value, onChange }: SwitchRowProps) => (
  <Row
    title={title}
    subtitle={subtitle}
    subtitleLines={useLines(2)}
    trailing={<SettingSwitch label={label} value={value} onChange={onChange} />}
  />
);

/** How many lines a subtitle may have: enlarged text gets all it needs. */
export const useLines = (usual: number) => (useLargeText() ? 0 : usual);
