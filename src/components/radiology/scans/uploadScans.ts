import { radImagingApi, type ScanFile } from '@/core/api/endpoints/scanImages';
import { fieldsOf } from '@/core/base/readers';
import { documentPicker } from '@/platform/documentPicker';
import { imagePicker } from '@/platform/imagePicker';
import type { Photo } from '@/platform/photo';

export type ScanSource = keyof typeof PICKERS;

const QUALITY = { quality: 0.85 };

const PICKERS = {
  camera: async () => {
    if (!(await imagePicker.mayUseCamera())) throw new Error('Camera permission is needed to photograph a scan.');
    const photo = await imagePicker.take(QUALITY);
    return photo ? [asScan(photo)] : [];
  },
  library: async () => (await imagePicker.pickSeveral(QUALITY)).map(asScan),
  file: async () =>
    (await documentPicker.pickSeveral()).map(({ uri, name, type }): ScanFile => ({
      uri,
      name: name || 'scan.dcm',
      type: type || 'application/dicom',
    })),
};

const asScan = ({ uri, name, type }: Photo): ScanFile => ({ uri, name: name || `scan_${Date.now()}.jpg`, type });

/** Lets the person pick scans and sends them. Gives how many arrived; nothing when none were picked. */
export async function uploadScans(source: ScanSource, centerId: string, resultId: string): Promise<number | undefined> {
  const files = await PICKERS[source]();
  if (!files.length) return undefined;
  const { images } = fieldsOf(await radImagingApi.uploadImages(centerId, resultId, files));
  return Array.isArray(images) ? images.length : files.length;
}
