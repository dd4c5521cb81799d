import { Shell, T } from '@/kit';

/** Stands in for the mini-apps whose screens are still to be built. */
export default function Coming() {
  return (
    <Shell>
      <T>This one is still on its way.</T>
    </Shell>
  );
}
