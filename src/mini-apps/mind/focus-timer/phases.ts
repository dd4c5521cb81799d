/** The look of the three phases. The first colour of each is its own, the second its light. */
export const PHASES = {
  focus: { colors: ['#D9714C', '#EBA06E', '#D9714C'], glow: '#EB9664', label: 'Focus', icon: 'brain' },
  short: { colors: ['#3F9389', '#79BDB0', '#3F9389'], glow: '#6EBEAF', label: 'Short break', icon: 'coffee-outline' },
  long: { colors: ['#6E9A5E', '#B2CD8C', '#6E9A5E'], glow: '#A0C882', label: 'Long break', icon: 'sofa-outline' },
} as const;

export type Phase = keyof typeof PHASES;
