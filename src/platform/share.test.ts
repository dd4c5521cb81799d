import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { Share, type View } from 'react-native';
import { captureRef } from 'react-native-view-shot';
import { shareFile, shareView } from './share';

jest.mock('react-native-view-shot', () => ({ captureRef: jest.fn(async () => 'file:///cache/shot.png') }));
jest.mock('expo-sharing', () => ({ isAvailableAsync: jest.fn(async () => true), shareAsync: jest.fn(async () => {}) }));
jest.mock('expo-file-system', () => ({
  Paths: { cache: 'file:///cache' },
  File: class {
    uri: string;
    constructor(folder: string, name: string) {
      this.uri = `${folder}/${name}`;
    }
    write() {}
  },
}));

const view = { current: {} as View };
const basic = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' });
beforeEach(() => jest.clearAllMocks());

test('a picture of a view and a file go to the share sheet', async () => {
  expect(await shareView(view, 'Made in Ombri: van')).toBe(true);
  expect(shareAsync).toHaveBeenCalledWith('file:///cache/shot.png', {
    mimeType: 'image/png',
    UTI: 'public.png',
    dialogTitle: 'Made in Ombri: van',
  });
  expect(await shareFile({ name: 'log.json', type: 'application/json', text: '{}' })).toBe(true);
  expect(shareAsync).toHaveBeenLastCalledWith('file:///cache/log.json', expect.objectContaining({ mimeType: 'application/json' }));
});

test('without that sheet the basic one offers the address', async () => {
  jest.mocked(isAvailableAsync).mockResolvedValueOnce(false);
  expect(await shareView(view, 'Van')).toBe(true);
  expect(basic).toHaveBeenCalledWith({ message: 'Van', url: 'file:///cache/shot.png' });
});

test('whatever fails is told, not thrown', async () => {
  jest.mocked(captureRef).mockImplementationOnce(() => {
    throw new Error('The view has gone');
  });
  expect(await shareView(view, 'Van')).toBe(false);
  jest.mocked(shareAsync).mockRejectedValueOnce(new Error('Another sheet is open'));
  expect(await shareView(view, 'Van')).toBe(false);
});
