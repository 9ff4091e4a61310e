import { imagePicker } from '@/platform/imagePicker';
import { dataUrlOf } from '@/platform/photo';
import { Button } from '@/ui/Button';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Picture } from '@/ui/Picture';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

const FAILED = 'Could not capture tube photo.';
/** Enough to read a label, and small enough to wait on the device for a network. */
const SMALL = { quality: 0.45, base64: true, longest: 1280 };

/** A photo of the tube's label, as a data URL. */
export function TubePhoto({ photo, onChange }: { photo: string; onChange: (photo: string) => void }) {
  const { run, busy } = useAction({ exclusive: true });
  const pick = (source: 'camera' | 'library') => () =>
    run(source, () => pickTubePhoto(source), {
      fail: FAILED,
      say: toast.info,
      then: (picked) => picked && onChange(picked),
    });
  return (
    <Stack gap="sm">
      <Text variant="label" muted>
        Tube Label Photo Proof (optional)
      </Text>
      <SmallButtons
        variant="outline"
        buttons={[
          { label: '📷 Snap Tube Photo', loading: busy('camera'), onPress: pick('camera') },
          { label: '🖼 Attach Photo', loading: busy('library'), onPress: pick('library') },
        ]}
      />
      {!!photo && (
        <Row>
          <Picture uri={photo} label="Tube label" shape="square" height={64} />
          <Button label="Remove Photo" variant="ghost" size="sm" fullWidth={false} onPress={() => onChange('')} />
        </Row>
      )}
    </Stack>
  );
}

async function pickTubePhoto(source: 'camera' | 'library'): Promise<string | undefined> {
  if (source === 'camera' && !(await imagePicker.mayUseCamera())) {
    throw new Error('Camera permission is needed to snap a tube label photo.');
  }
  const photo = await (source === 'camera' ? imagePicker.take(SMALL) : imagePicker.pick(SMALL));
  // A file's address on this device would prove nothing to the server.
  if (photo && !photo.base64) throw new Error(FAILED);
  return photo && dataUrlOf(photo);
}
