export { type CopyLine, CUE_ORDER, CUES, REMINDER_COPY, type ReminderType, WELCOME_COPY } from './copy';
export { DAILY_PUZZLES, linker } from './links';
export { type ReminderLog, useReminderLog } from './log';
export * from './plan';
export {
  allowReminders,
  answerInBackground,
  notifPermission,
  onResponse,
  openNotificationSettings,
  previewFor,
  type ReminderPreview,
  resumeReminders,
  startReminders,
  stopReminders,
  syncReminders,
} from './service';
export * from './times';
