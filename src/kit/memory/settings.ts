/*
 * Holds the user's settings in one persisted store, with a single action that merges a part into
 * them. The lists of choices give both the types and the checks in ITEMS, so a new cue or theme is
 * added in one place. The first values are also what resetStores goes back to.
 */
import { oneOf } from './likeness';
import { createPersisted } from './persisted';

const CUES = ['coffee', 'lunch', 'home', 'bed', 'custom'] as const;
const THEMES = ['system', 'dark', 'light'] as const;

export type ReminderCue = (typeof CUES)[number];

/** App id to -1 ("Less like this") or 1 ("More like this"). */
export type RecPrefs = Record<string, -1 | 1>;

export type SettingsState = {
  themeMode: (typeof THEMES)[number];
  haptics: boolean;
  hapticStrength: 'gentle' | 'full';
  sound: boolean;
  sfxVolume: number;
  name: string;
  onboarded: boolean;
  dailyGoalMin: number;
  reduceMotion: boolean;
  /**
   * Has no first value below, so it is undefined until somebody sets it, which is different from
   * false.
   */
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

/**
 * The types are gone at run time, so fields with few allowed values name them here.
 */
const ITEMS = { recPrefs: oneOf([-1, 1]), reminderDays: 0, reminderCue: oneOf(CUES), themeMode: oneOf(THEMES) };

type SettingsActions = { set(partial: Partial<SettingsState>): void };

export const useSettings = createPersisted<SettingsState & SettingsActions>('settings', 'all', ITEMS, (set) => ({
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
  // Merges one level deep: other settings stay, but recPrefs and reminderDays are replaced whole.
  // To change one preference, pass the old ones along with it.
  set: (partial) => set(partial),
}));

/** Whether any kind of reminder is wanted. */
export const anyReminderOn = (settings = useSettings.getState()) =>
  settings.reminderOn || settings.puzzleOn || settings.windDownOn || settings.weeklyOn || settings.welcomeBackOn;
