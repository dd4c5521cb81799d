export type LevelGridProps = {
  count: number;
  completed: number[];
  unlocked: number;
  current?: number;
  onSelect: (level: number) => void;
  columns?: number;
  color?: string;
};

export function LevelGrid(_props: LevelGridProps) {
  return null;
}
