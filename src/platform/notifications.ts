import type { NotificationResponse as ExpoResponse, NotificationContent, NotificationTaskPayload } from 'expo-notifications';
import { defineTask } from 'expo-task-manager';
import { Linking } from 'react-native';
import type { NotificationPlatform, NotificationResponse, Notifications } from './notifications.types';

const ANSWER_TASK = 'notification-answer';

function responseOf({ notification, actionIdentifier }: ExpoResponse): NotificationResponse {
  const { identifier } = notification.request;
  // The task gets what the notification carries along as text.
  const content: NotificationContent & { dataString?: string } = notification.request.content;
  return {
    id: identifier,
    action: actionIdentifier,
    deliveredAt: notification.date,
    title: content.title ?? '',
    body: content.body ?? '',
    data: content.data ?? JSON.parse(content.dataString ?? '{}'),
  };
}

async function load(): Promise<Notifications> {
  const expo = await import('expo-notifications');
  return {
    async permission() {
      const { granted, canAskAgain } = await expo.getPermissionsAsync();
      return { granted, canAsk: canAskAgain };
    },
    async askPermission() {
      const { granted, canAskAgain } = await expo.requestPermissionsAsync();
      return { granted, canAsk: canAskAgain };
    },
    async setQuietChannel(id, name) {
      const quiet = { sound: null, vibrationPattern: null, enableVibrate: false };
      await expo.setNotificationChannelAsync(id, { name, importance: expo.AndroidImportance.DEFAULT, ...quiet });
    },
    deleteChannel: (id) => expo.deleteNotificationChannelAsync(id),
    async setCategory(id, actions) {
      await expo.setNotificationCategoryAsync(
        id,
        actions.map((action) => ({ identifier: action.id, buttonTitle: action.title, options: { opensAppToForeground: false } })),
      );
    },
    async scheduled() {
      const requests = await expo.getAllScheduledNotificationsAsync();
      return requests.map(({ identifier, content, trigger }) => ({
        id: identifier,
        title: content.title ?? '',
        body: content.body ?? '',
        daily: trigger !== null && 'type' in trigger && trigger.type === 'daily',
      }));
    },
    async schedule({ id, at, title, body, data, channel, category }) {
      await expo.scheduleNotificationAsync({
        identifier: id,
        content: { title, body, data, categoryIdentifier: category },
        trigger: { type: expo.SchedulableTriggerInputTypes.DATE, date: at, channelId: channel },
      });
    },
    cancel: (id) => expo.cancelScheduledNotificationAsync(id),
    dismiss: (id) => expo.dismissNotificationAsync(id),
    async lastResponse() {
      const response = expo.getLastNotificationResponse();
      return response ? responseOf(response) : undefined;
    },
    async clearLastResponse() {
      expo.clearLastNotificationResponse();
    },
    onResponse(listener) {
      // Android remembers the task, and starts the app's code for it.
      expo.registerTaskAsync(ANSWER_TASK).catch(() => {});
      const subscription = expo.addNotificationResponseReceivedListener((response) => listener(responseOf(response)));
      return () => subscription.remove();
    },
  };
}

// The package fails already when it is loaded on a phone without it.
export const loadNotifications: NotificationPlatform['loadNotifications'] = () => load().catch(() => undefined);

/**
 * Hears of buttons pressed while the app is out of sight. Has to be called as the app's code loads: when Android has ended the
 * app it loads that code alone, without a screen, and may end it again as soon as the listener's promise has.
 */
export function onAnswerInBackground(listener: (response: NotificationResponse) => Promise<void>) {
  defineTask<NotificationTaskPayload>(ANSWER_TASK, async ({ data }) => {
    if ('actionIdentifier' in data) await listener(responseOf(data));
  });
}

export const openNotificationSettings: NotificationPlatform['openNotificationSettings'] = () => {
  Linking.openSettings().catch(() => {});
};
