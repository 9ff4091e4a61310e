/** The four ways in which a bill reaches the server. A pick gives nothing when the person thinks better of it. */
import type { BillOfSupply } from '@/core/api/endpoints/pharmacy';
import type { Shutter } from '@/platform/camera';
import { documentPicker } from '@/platform/documentPicker';
import { readUriAsBase64 } from '@/platform/fileContent';
import { filePart } from '@/platform/filePart';
import { imagePicker } from '@/platform/imagePicker';

export type BillOfSupplyUpload = FormData | BillOfSupply;

const MEGABYTE = 1024 * 1024;
/** A bill's small print needs more points than a face. */
const LEGIBLE = { base64: true, longest: 2400 };

export async function snapBill(shutter: Shutter | null, notes?: string): Promise<BillOfSupplyUpload> {
  const photo = await shutter?.takePhoto({ ...LEGIBLE, quality: 0.85 });
  if (!photo) throw new Error('Camera capture is not ready');
  if (!photo.base64) throw new Error('Could not capture waybill photo');
  return { imageBase64: photo.base64, mimeType: 'image/jpeg', fileName: photoName(), notes };
}

export async function pickBillPhoto(notes?: string): Promise<BillOfSupplyUpload | undefined> {
  const photo = await imagePicker.pick({ ...LEGIBLE, quality: 0.8 });
  if (!photo) return undefined;
  const fileName = photo.name || photoName();
  const imageBase64 = photo.base64 ?? (await readUriAsBase64(photo.uri));
  return { imageBase64, mimeType: inferWaybillMime(fileName, photo.type), fileName, notes };
}

export async function pickBillFile(notes?: string): Promise<BillOfSupplyUpload | undefined> {
  const file = await documentPicker.pick(['image/*', 'application/pdf', 'text/csv', 'text/plain']);
  if (!file) return undefined;
  const { uri, size = 0 } = file;
  const fileName = file.name || 'waybill';
  const mimeType = inferWaybillMime(fileName, file.type);
  if (size > 15 * MEGABYTE) throw new Error('Selected file exceeds the 15 MB upload limit.');
  if (size <= 7 * MEGABYTE) return { fileBase64: await readUriAsBase64(uri), mimeType, fileName, notes };
  // A large one is read as it is sent, without a copy in memory.
  const form = new FormData();
  form.append('file', await filePart(uri, fileName, mimeType));
  if (notes) form.append('notes', notes);
  return form;
}

/** The server takes pasted text as it stands, in the place of a file's content. */
export const pastedBill = async (notes?: string): Promise<BillOfSupplyUpload> => ({
  fileBase64: notes,
  mimeType: 'text/plain',
  fileName: 'waybill.txt',
  notes,
});

const BY_ENDING = {
  '.pdf': 'application/pdf',
  '.csv': 'text/csv',
  '.txt': 'text/plain',
  '.png': 'image/png',
  '.webp': 'image/webp',
};

export function inferWaybillMime(name: string, declared = ''): string {
  const type = declared.trim().toLowerCase();
  if (type && type !== 'application/octet-stream') return type;
  return Object.entries(BY_ENDING).find(([ending]) => name.toLowerCase().endsWith(ending))?.[1] ?? 'image/jpeg';
}

const photoName = () => `waybill_${Date.now()}.jpg`;
