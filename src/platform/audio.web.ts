import { AudioContext } from 'react-native-audio-api';
import type { Audio } from './audio.types';

let context: AudioContext | undefined;
let failed = false;

/** A browser starts the graph only during a touch, a click or a key. */
function wakeOnTouch(sleeper: AudioContext) {
  const wake = () => {
    if (sleeper.state === 'suspended') sleeper.resume().catch(() => {});
  };
  for (const gesture of ['pointerdown', 'pointerup', 'keydown']) document.addEventListener(gesture, wake, { capture: true });
}

// Firefox has only this, with which a fade that changes on its way may click.
AudioParam.prototype.cancelAndHoldAtTime ??= AudioParam.prototype.cancelScheduledValues;

export const audio: Audio = {
  context() {
    if (context || failed) return context;
    try {
      context = new AudioContext();
      wakeOnTouch(context);
    } catch {
      failed = true;
    }
    return context;
  },
  awake: () => context?.state === 'running' || navigator.userActivation?.isActive === true,
  playOn() {},
};
