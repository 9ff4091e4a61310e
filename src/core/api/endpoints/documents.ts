import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { filePart } from '@/platform/filePart';

interface DocumentDetails {
  type: string;
  title: string;
  consultationId?: Id;
}

/** Documents that a patient has uploaded. */
export const documentsApi = {
  list: () => apiClient.get('/patients/documents'),
  async upload(fileUri: string, details: DocumentDetails, mimeType = 'image/jpeg') {
    const name = mimeType === 'image/png' ? 'document.png' : 'document.jpg';
    const form = new FormData();
    form.append('document', await filePart(fileUri, name, mimeType));
    form.append('type', details.type);
    form.append('title', details.title);
    if (details.consultationId) form.append('consultationId', String(details.consultationId));
    return apiClient.request('/patients/documents', { method: 'POST', form });
  },
  remove: (documentId: Id) => apiClient.del(path`/patients/documents/${documentId}`),
};
