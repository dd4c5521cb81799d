import type { WhenCovered } from './whenCovered.types';

export const { whenCovered }: WhenCovered = {
  whenCovered: (screen, call) => screen.addListener('transitionEnd', ({ data }) => data.closing && call()),
};
