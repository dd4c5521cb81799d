import type { StatItem } from './Shell';

export type ResultAction = { label: string; icon?: string; onPress: () => void };

export type ResultSheetProps = {
  visible: boolean;
  title: string;
  subtitle?: string;
  stats?: StatItem[];
  primary?: ResultAction;
  secondary?: ResultAction;
  onClose: () => void;
  celebrate?: boolean;
  newBest?: boolean;
};

export function ResultSheet(_props: ResultSheetProps) {
  return null;
}
