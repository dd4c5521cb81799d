import { type ReactNode, Suspense, use } from 'react';

/** Whoever waits for it stays as it is. */
const never = new Promise<never>(() => {});

function Held({ on, children }: { on: boolean; children: ReactNode }) {
  return on ? use(never) : children;
}

/** Keeps its children mounted but out of sight, and lets them rest: nothing of them renders while it is on. */
export function Frozen({ on, children }: { on: boolean; children: ReactNode }) {
  return (
    <Suspense fallback={null}>
      <Held on={on}>{children}</Held>
    </Suspense>
  );
}
