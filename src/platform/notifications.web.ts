import type { NotificationPlatform, NotificationRequest, NotificationResponse, Notifications } from './notifications.types';

/** `opened` is the response that the page starts with. Without `allowed`, nobody has been asked yet. */
type Kept = { allowed?: boolean; scheduled: NotificationRequest[]; opened?: NotificationResponse };

// A closed page cannot notify: this one only keeps what a phone would show, under "notifications" in localStorage.
const KEY = 'notifications';
const kept = (): Kept => ({ scheduled: [], ...JSON.parse(localStorage.getItem(KEY) ?? '{}') });
const keep = (change: Partial<Kept>) => localStorage.setItem(KEY, JSON.stringify({ ...kept(), ...change }));
const allBut = (id: string) => kept().scheduled.filter((request) => request.id !== id);

const notifications: Notifications = {
  async permission() {
    const { allowed } = kept();
    return { granted: allowed === true, canAsk: allowed === undefined };
  },
  async askPermission() {
    keep({ allowed: kept().allowed ?? true });
    return notifications.permission();
  },
  setQuietChannel: async () => {},
  deleteChannel: async () => {},
  setCategory: async () => {},
  scheduled: async () => kept().scheduled.map(({ id, title, body }) => ({ id, title, body, daily: false })),
  schedule: async (request) => keep({ scheduled: [...allBut(request.id), request] }),
  cancel: async (id) => keep({ scheduled: allBut(id) }),
  dismiss: async () => {},
  lastResponse: async () => kept().opened,
  clearLastResponse: async () => keep({ opened: undefined }),
  onResponse: () => () => {},
};

export const loadNotifications: NotificationPlatform['loadNotifications'] = async () => notifications;

export const openNotificationSettings: NotificationPlatform['openNotificationSettings'] = () => {};
