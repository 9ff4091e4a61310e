import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { filePart } from '@/platform/filePart';

export interface ScanFile {
  uri: string;
  name?: string | null;
  type?: string | null;
}

export const radImagingApi = {
  getImages: (resultId: Id) => apiClient.get(path`/radiology/results/${resultId}/images`),
  uploadImages: async (centerId: Id, resultId: Id, images: ScanFile[] | FormData) =>
    apiClient.request(path`/radiology/${centerId}/results/${resultId}/images`, {
      method: 'POST',
      form: images instanceof FormData ? images : await formOf(images),
    }),
};

async function formOf(images: ScanFile[]): Promise<FormData> {
  const form = new FormData();
  for (const [index, image] of images.entries()) {
    const name = image.name || `scan_${index + 1}.jpg`;
    form.append('images', await filePart(image.uri, name, image.type || typeOf(name)));
  }
  return form;
}

const typeOf = (name: string) => (/\.dcm$/i.test(name) ? 'application/dicom' : 'image/jpeg');
