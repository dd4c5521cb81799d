import { useSettings } from '@/kit/memory/settings';
import { health } from '@/platform/health';
import { logMindful, requestHealth } from './mindful';

jest.mock('@/platform/health', () => ({ health: { ready: jest.fn(), askToWrite: jest.fn(), writeSession: jest.fn() } }));
const phone = jest.mocked(health);

const END = new Date(2026, 11, 17, 22);
const before = (seconds: number) => new Date(END.getTime() - seconds * 1000);

beforeEach(() => {
  jest.resetAllMocks();
  phone.writeSession.mockResolvedValue();
  phone.ready.mockResolvedValue(true);
});

test.each([
  { visit: 'a minute', seconds: 60, writes: 1 },
  { visit: 'not quite a minute', seconds: 59, writes: 0 },
  { visit: 'a minute, not wanted', seconds: 60, healthOn: false, writes: 0 },
  { visit: 'a minute, nobody there', seconds: 60, ready: false, writes: 0 },
])('$visit is written $writes times', async ({ seconds, healthOn = true, ready = true, writes }) => {
  useSettings.setState({ healthOn });
  phone.ready.mockResolvedValue(ready);
  await logMindful(seconds / 60, before(seconds), END);
  expect(phone.writeSession.mock.calls).toEqual(Array(writes).fill([before(seconds), END]));
});

test('a phone that fails is as good as one that refuses', async () => {
  useSettings.setState({ healthOn: true });
  phone.writeSession.mockRejectedValue(new Error('withdrawn'));
  await logMindful(1, before(60), END);
  phone.askToWrite.mockResolvedValue(true);
  expect(await requestHealth()).toBe(true);
  phone.askToWrite.mockRejectedValue(new Error('no dialog'));
  expect(await requestHealth()).toBe(false);
  phone.ready.mockRejectedValue(new Error('not installed'));
  expect(await requestHealth()).toBe(false);
});
