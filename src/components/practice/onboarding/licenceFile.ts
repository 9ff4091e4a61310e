/** The practising licence as a file from the device. Each way gives nothing when the doctor thinks better of it. */
import { documentPicker } from '@/platform/documentPicker';
import { readUriAsBase64 } from '@/platform/fileContent';
import { imagePicker } from '@/platform/imagePicker';
import { dataUrlOf } from '@/platform/photo';

export interface LicenceFile {
  fileName: string;
  dataUrl: string;
}

export async function pickLicencePhoto(): Promise<LicenceFile | undefined> {
  if (!(await imagePicker.mayUseLibrary())) {
    throw new Error('Allow photo library access to upload your MDCN practicing licence.');
  }
  const photo = await imagePicker.pick({ quality: 0.75, base64: true });
  if (!photo) return undefined;
  const dataUrl = dataUrlOf(photo);
  if (!dataUrl) throw new Error('Could not read the selected image.');
  return { fileName: photo.name || `mdcn-licence-${Date.now()}.jpg`, dataUrl };
}

export async function pickLicenceDocument(): Promise<LicenceFile | undefined> {
  const file = await documentPicker.pick(['application/pdf', 'image/*']);
  if (!file) return undefined;
  const dataUrl = `data:${file.type || 'application/pdf'};base64,${await readUriAsBase64(file.uri)}`;
  return { fileName: file.name || 'mdcn-licence.pdf', dataUrl };
}
