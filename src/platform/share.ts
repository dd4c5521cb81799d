import { File, Paths } from 'expo-file-system';
import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { Share as BasicShare } from 'react-native';
import { captureRef } from 'react-native-view-shot';
import type { Share } from './share.types';

type Offer = { address: string; type: string; uti?: string; title?: string };

async function offer({ address, type, uti, title }: Offer) {
  if (await isAvailableAsync()) await shareAsync(address, { mimeType: type, UTI: uti, dialogTitle: title });
  else await BasicShare.share({ message: title ?? '', url: address });
}

const worked = (sharing: Promise<void>) =>
  sharing.then(
    () => true,
    () => false,
  );

export const { shareView, shareFile }: Share = {
  shareView: (view, title) =>
    worked(
      (async () => {
        const address = await captureRef(view, { format: 'png', quality: 1, result: 'tmpfile' });
        await offer({ address, type: 'image/png', uti: 'public.png', title });
      })(),
    ),
  shareFile: ({ name, type, text }, title) =>
    worked(
      (async () => {
        const file = new File(Paths.cache, name);
        file.write(text);
        await offer({ address: file.uri, type, title });
      })(),
    ),
};
