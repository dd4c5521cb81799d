export type NotificationAction = { id: string; title: string };

export type NotificationRequest = {
  /** A notification scheduled under an id that is taken replaces the other. */
  id: string;
  at: number;
  title: string;
  body: string;
  data: Record<string, unknown>;
  channel: string;
  /** Its buttons. */
  category?: string;
};

/** `daily` tells one that repeats every day. */
export type ScheduledNotification = { id: string; title: string; body: string; daily: boolean };

/** What someone did with a notification. `action` names the pressed button; a tap on the notification itself has another name. */
export type NotificationResponse = {
  id: string;
  action: string;
  deliveredAt: number;
  title: string;
  body: string;
  data: Record<string, unknown>;
};

export type NotificationPermission = { granted: boolean; canAsk: boolean };

/** Notifications that the phone shows by itself at their time. */
export type Notifications = {
  permission(): Promise<NotificationPermission>;
  askPermission(): Promise<NotificationPermission>;
  /** A channel without sound and vibration. */
  setQuietChannel(id: string, name: string): Promise<void>;
  deleteChannel(id: string): Promise<void>;
  /** Buttons that answer a notification without opening the app. */
  setCategory(id: string, actions: readonly NotificationAction[]): Promise<void>;
  scheduled(): Promise<ScheduledNotification[]>;
  schedule(request: NotificationRequest): Promise<void>;
  cancel(id: string): Promise<void>;
  /** Takes away one that is on show: a tap does so by itself, a pressed button does not. */
  dismiss(id: string): Promise<void>;
  /** The response that opened the app, until it is cleared. An older one may come again when the app's code starts anew. */
  lastResponse(): Promise<NotificationResponse | undefined>;
  clearLastResponse(): Promise<void>;
  onResponse(listener: (response: NotificationResponse) => void): () => void;
};

export type NotificationPlatform = {
  /** Undefined where notifications cannot be had. */
  loadNotifications(): Promise<Notifications | undefined>;
  /** The app's page in the phone's settings. */
  openNotificationSettings(): void;
};
