import type { NotificationResponse as ExpoResponse } from 'expo-notifications';
import { Linking } from 'react-native';
import type { NotificationPlatform, NotificationResponse, Notifications } from './notifications.types';

function responseOf({ notification, actionIdentifier }: ExpoResponse): NotificationResponse {
  const { identifier, content } = notification.request;
  return {
    id: identifier,
    action: actionIdentifier,
    deliveredAt: notification.date,
    title: content.title ?? '',
    body: content.body ?? '',
    data: content.data ?? {},
  };
}

async function load(): Promise<Notifications> {
  const expo = await import('expo-notifications');
  /** A pressed button does not take its notification away, as a tap does. */
  const answered = (response: ExpoResponse) => {
    expo.dismissNotificationAsync(response.notification.request.identifier).catch(() => {});
    return responseOf(response);
  };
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
    async lastResponse() {
      const response = expo.getLastNotificationResponse();
      return response ? answered(response) : undefined;
    },
    async clearLastResponse() {
      expo.clearLastNotificationResponse();
    },
    onResponse(listener) {
      const subscription = expo.addNotificationResponseReceivedListener((response) => listener(answered(response)));
      return () => subscription.remove();
    },
  };
}

// The package fails already when it is loaded on a phone without it.
export const loadNotifications: NotificationPlatform['loadNotifications'] = () => load().catch(() => undefined);

export const openNotificationSettings: NotificationPlatform['openNotificationSettings'] = () => {
  Linking.openSettings().catch(() => {});
};
