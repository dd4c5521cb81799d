/*
 * Turns the app's own names for haptics into expo-haptics calls, each run so that its promise
 * resolves even when the call fails.
 */
import { ImpactFeedbackStyle, impactAsync, NotificationFeedbackType, notificationAsync, selectionAsync } from 'expo-haptics';
import type { Haptics } from './haptics.types';

/**
 * A style added to ImpactStyle needs its entry here, or impact would pass undefined.
 */
const IMPACT = {
  light: ImpactFeedbackStyle.Light,
  soft: ImpactFeedbackStyle.Soft,
  medium: ImpactFeedbackStyle.Medium,
  heavy: ImpactFeedbackStyle.Heavy,
  rigid: ImpactFeedbackStyle.Rigid,
};

const NOTIFICATION = {
  success: NotificationFeedbackType.Success,
  warning: NotificationFeedbackType.Warning,
  error: NotificationFeedbackType.Error,
};

/** A phone without a motor, or one that refuses, is as good as one that buzzed. */
const quietly = (ask: () => Promise<void>) =>
  Promise.resolve()
    .then(ask)
    .catch(() => {});

/**
 * The calls go in as functions and start inside a `then`: even one that throws before it returns a
 * promise ends in the `catch`.
 */
export const haptics: Haptics = {
  selection: () => quietly(selectionAsync),
  impact: (style) => quietly(() => impactAsync(IMPACT[style])),
  notification: (kind) => quietly(() => notificationAsync(NOTIFICATION[kind])),
};
