import { imagePicker } from '@/platform/imagePicker';
import { dataUrlOf } from '@/platform/photo';
import { Picture } from '@/ui/Picture';
import { SmallButtons } from '@/ui/SmallButtons';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';

export interface Proof {
  uri: string;
  /** What travels: the file's address means nothing off this phone. */
  dataUrl: string;
}

interface ProofPhotoProps {
  photo?: Proof;
  /** Said when no photo could be had. */
  fail: string;
  onChange: (photo?: Proof) => void;
}

export function ProofPhoto({ photo, fail, onChange }: ProofPhotoProps) {
  const { run, busy } = useAction({ exclusive: true });
  const attach = (source: Source) =>
    run(source, () => proofFrom(source, fail), { fail, say: toast.info, then: (taken) => taken && onChange(taken) });
  return (
    <Stack gap="sm">
      <Text variant="label" muted>
        Proof of delivery photo (optional)
      </Text>
      {photo && <Picture uri={photo.uri} label="Proof of delivery" />}
      <SmallButtons
        variant="outline"
        disabled={busy()}
        buttons={[
          { label: '📷 Take photo', onPress: () => attach('camera') },
          { label: '🖼️ Choose photo', onPress: () => attach('library') },
          !!photo && { label: 'Remove photo', variant: 'ghost', onPress: () => onChange(undefined) },
        ]}
      />
    </Stack>
  );
}

type Source = 'camera' | 'library';

async function proofFrom(source: Source, unreadable: string): Promise<Proof | undefined> {
  if (source === 'camera' && !(await imagePicker.mayUseCamera())) {
    throw new Error('Camera permission is needed to snap a proof photo.');
  }
  const options = { quality: 0.5, base64: true };
  const photo = await (source === 'camera' ? imagePicker.take(options) : imagePicker.pick(options));
  if (!photo) return undefined;
  const dataUrl = dataUrlOf(photo);
  if (!dataUrl) throw new Error(unreadable);
  return { uri: photo.uri, dataUrl };
}
