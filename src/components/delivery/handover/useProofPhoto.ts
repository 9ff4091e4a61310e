import { imagePicker } from '@/platform/imagePicker';
import { dataUrlOf } from '@/platform/photo';
import { useAction } from '@/ui/sending/useAction';
import { useSheetDraft } from '@/ui/sending/useDraft';
import { toast } from '@/ui/toast';

interface Proof {
  uri: string;
  /** What travels: the file's address means nothing off this phone. */
  dataUrl: string;
}

/** `fail` is said when no photo could be had. The photo is sent with `send`, and gone with its sheet until then. */
export function useProofPhoto(job: string, fail: string) {
  const [photo, setPhoto, send] = useSheetDraft<Proof | undefined>(`proof ${job}`, undefined);
  const { run, busy } = useAction({ exclusive: true });
  const attach = (source: Source) =>
    run(source, () => proofFrom(source, fail), { fail, say: toast.info, then: (taken) => taken && setPhoto(taken) });
  return { photo, isAttaching: busy(), attach, remove: () => setPhoto(undefined), send };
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
