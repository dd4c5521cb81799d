import type { ReactNode } from 'react';

export type ProgressRingProps = { progress: number; size?: number; stroke?: number; color?: string; track?: string; children?: ReactNode };

export function ProgressRing(_props: ProgressRingProps) {
  return null;
}
