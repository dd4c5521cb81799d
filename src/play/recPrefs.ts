import { type RecPrefs, useSettings } from '@/kit/memory/settings';

/** What the user wants of a mini-app: less like it, no change, or more like it. */
export type RecPref = -1 | 0 | 1;

export function setRecPref(id: string, pref: RecPref) {
  useSettings.setState(({ recPrefs }) => {
    const { [id]: _before, ...others }: RecPrefs = recPrefs;
    return { recPrefs: pref === 0 ? others : { ...others, [id]: pref } };
  });
}

export const useRecPrefs = () => ({ prefs: useSettings((s) => s.recPrefs), setPref: setRecPref });
