export type CelebrationProps = { trigger?: unknown; origin?: { x?: number; y?: number }; count?: number };

export function Celebration(_props: CelebrationProps) {
  return null;
}
