import type { AudioContext } from 'react-native-audio-api';

/** Who keeps the phone playing: the user's mix, or the background of a sleep scene. */
export type Player = 'mix' | 'scene';

export type Audio = {
  /** The app's one audio graph, made when first asked for. Nothing on a device that gives none: there the app is silent. */
  context(): AudioContext | undefined;
  /** The bytes of a sound file, where long sounds are decoded in pieces. Browsers have memory for the whole. */
  read?(uri: string): Promise<Uint8Array>;
  /** Whether a sound that starts now is heard now. Browsers are silent until the first touch. */
  awake(): boolean;
  /**
   * Plays on while the screen is dark, and says so on the lock screen, until called again without a title.
   * With `onPause` the lock screen offers to pause.
   * Start it while the app is in front: Android lets no app start playing from the background.
   */
  playOn(player: Player, title?: string, onPause?: () => void): void;
};
