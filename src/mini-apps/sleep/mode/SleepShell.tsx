import { Shell } from '@/kit';
import type { ShellProps } from '@/kit/frame/Shell';
import { Bedside } from './Bedside';
import { Curtain } from './Curtain';
import type { SleepMode } from './useSleepMode';

/** The `Shell` of a scene that dims and falls asleep: `<SleepShell mode={useSleepMode()} …>`. Everything on it dims together. */
export const SleepShell = ({ mode, children, ...shell }: ShellProps & { mode: SleepMode }) => (
  <Bedside activity={mode.activity} darkness={mode.darkness} curtain={mode.asleep && <Curtain onWake={mode.wake} />}>
    <Shell hideTitle {...shell}>
      {children}
      {mode.layer}
    </Shell>
  </Bedside>
);
