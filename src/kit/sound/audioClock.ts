import type { ConstantSourceNode } from 'react-native-audio-api';
import { audio } from '@/platform/audio';
import { onForegroundChange } from '@/platform/foreground';

/** Held here because the phone forgets the callback of a node that nobody holds. */
const waiting = new Set<ConstantSourceNode>();

/**
 * Calls back after some time of the audio clock; returns the way to call it off.
 * Script timers stand still while the phone is locked. The audio clock runs as long as something sounds.
 */
export function afterAudio(ms: number, call: () => void) {
  const context = audio.context();
  if (!context) return () => {};
  const silence = context.createConstantSource();
  silence.offset.value = 0;
  silence.connect(context.destination);
  silence.onEnded = () => {
    silence.disconnect();
    if (waiting.delete(silence)) call();
  };
  waiting.add(silence);
  silence.start();
  silence.stop(context.currentTime + Math.max(0, ms) / 1000);
  return () => {
    if (waiting.delete(silence)) silence.stop();
  };
}

/**
 * Calls back once at a time of day (epoch milliseconds), or as soon after it as anything runs: by a script timer,
 * by the audio clock while the phone is locked and plays, or on return to the app. Returns the way to call it off.
 */
export function callAt(time: number, call: () => void) {
  const left = () => time - Date.now();
  const due = () => {
    callOff();
    call();
  };
  const timer = setTimeout(due, left());
  let forget = afterAudio(left(), due);
  const unsubscribe = onForegroundChange(() => {
    if (left() <= 0) return due();
    // The audio clock may have stood still in the meantime.
    forget();
    forget = afterAudio(left(), due);
  });
  function callOff() {
    clearTimeout(timer);
    forget();
    unsubscribe();
  }
  return callOff;
}
