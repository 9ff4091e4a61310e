import { apiClient } from '@/core/api/client';

/** Linking the person's WhatsApp number for messages. */
export const whatsappApi = {
  status: () => apiClient.get('/whatsapp/link/status'),
  request: (phone: string) => apiClient.post('/whatsapp/link/request', { phone }),
  confirm: (phone: string, code: string, consentAck: boolean) =>
    apiClient.post('/whatsapp/link/confirm', { phone, code, consentAck }),
  unlink: () => apiClient.del('/whatsapp/link'),
};
