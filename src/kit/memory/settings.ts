import { createPersisted } from './persisted';

export type ReminderCue = 'coffee' | 'lunch' | 'home' | 'bed' | 'custom';

/** App id to -1 ("Less like this") or 1 ("More like this"). */
export type RecPrefs = Record<string, -1 | 1>;

export type SettingsState = {
  themeMode: 'system' | 'dark' | 'light';
  haptics: boolean;
  hapticStrength: 'gentle' | 'full';
  sound: boolean;
  sfxVolume: number;
  name: string;
  onboarded: boolean;
  dailyGoalMin: number;
  reduceMotion: boolean;
  reduceMotionByUser?: boolean;
  showGoalRing: boolean;
  askAfterPlay: boolean;
  lastHelpAsk: number;
  recPrefs: RecPrefs;
  reminderOn: boolean;
  reminderAt: number;
  windDownOn: boolean;
  windDownAt: number;
  reminderCue: ReminderCue;
  reminderDays: number[];
  puzzleOn: boolean;
  weeklyOn: boolean;
  welcomeBackOn: boolean;
  reminderOfferedAt: number;
  healthOn: boolean;
};

export const useSettings = createPersisted<SettingsState & { set(partial: Partial<SettingsState>): void }>('settings', 'all', (set) => ({
  themeMode: 'system',
  haptics: true,
  hapticStrength: 'gentle',
  sound: true,
  sfxVolume: 0.8,
  name: '',
  onboarded: false,
  dailyGoalMin: 10,
  reduceMotion: false,
  showGoalRing: false,
  askAfterPlay: true,
  lastHelpAsk: 0,
  recPrefs: {},
  reminderOn: false,
  reminderAt: 1140,
  windDownOn: false,
  windDownAt: 1290,
  reminderCue: 'custom',
  reminderDays: [0, 1, 2, 3, 4, 5, 6],
  puzzleOn: false,
  weeklyOn: false,
  welcomeBackOn: false,
  reminderOfferedAt: 0,
  healthOn: false,
  set: (partial) => set(partial),
}));

// Loaded only when needed: the reminder service uses this store itself.
useSettings.persist.onLoaded(({ reminderOn, windDownOn, puzzleOn, weeklyOn, welcomeBackOn }) => {
  if (!(reminderOn || windDownOn || puzzleOn || weeklyOn || welcomeBackOn)) return;
  import('@/reminders').then(({ startReminders }) => startReminders()).catch(() => {});
});
