import type { ReactNode } from 'react';

export type SheetProps = { visible: boolean; onClose: () => void; title?: string; children?: ReactNode; dismissable?: boolean };

export function Sheet(_props: SheetProps) {
  return null;
}
