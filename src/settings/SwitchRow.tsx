import { Row } from '@/kit';

type SwitchRowProps = {
  title: string;
  subtitle?: string;
  /** What the switch is called, where the title does not read well. */
  label?: string;
  value: boolean;
  onChange: (on: boolean) => void;
  disabled?: boolean;
};

/** One on/off setting: all of its row is the switch. */
export const SwitchRow = ({ title, subtitle, label, value, onChange, disabled }: SwitchRowProps) => (
  <Row
    title={title}
    subtitle={subtitle}
    subtitleLines={2}
    on={value}
    onPress={() => onChange(!value)}
    disabled={disabled}
    accessibilityLabel={label}
  />
);
