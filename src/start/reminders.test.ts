const mockStart = jest.fn();
jest.mock('@/reminders', () => ({ startReminders: mockStart }));

test.each([
  { stored: undefined, starts: 0 },
  { stored: { name: 'Ada', soundOff: true }, starts: 0 },
  { stored: { name: 'Ada', weeklyOn: true }, starts: 1 },
])('with $stored stored, the reminder service starts $starts times', async ({ stored, starts }) => {
  mockStart.mockClear();
  jest.resetModules();
  const { storage } = require('@/platform/storage') as typeof import('@/platform/storage');
  if (stored) await storage.setItem('ombri.settings', JSON.stringify(stored));
  const { useSettings } = require('@/kit/memory/settings') as typeof import('@/kit/memory/settings');
  const { startWantedReminders } = require('./reminders') as typeof import('./reminders');
  startWantedReminders();
  const settings = await new Promise((resolve) => useSettings.persist.onLoaded(resolve));
  expect(settings).toMatchObject({ sfxVolume: 0.8, ...stored });
  await new Promise((resolve) => setTimeout(resolve));
  expect(mockStart).toHaveBeenCalledTimes(starts);
});
