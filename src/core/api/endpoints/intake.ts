import { apiClient } from '@/core/api/client';
import { atCounter, heavy } from '@/core/api/limits';
import { path, type Id } from '@/core/api/path';
import { isRecord, text, type Loose } from '@/core/base/readers';
import { normalizeIntake } from './intakeReply';
import { walkInRoutes, walkInStaffRoutes } from './intakeRoutes';

/** A medicine by its registration number, its name or a photo of the pack. */
interface MedicineCheck {
  nafdacRegNo?: string;
  drugName?: string;
  imageBase64?: string;
  facilityLicenceClass: 'pharmacy' | 'ppmv';
  hasActiveLinkedRx?: boolean;
}

const status = (sessionId: Id) => apiClient.get(path`/ai-intake/${sessionId}/status`);
const brief = (sessionId: Id) => apiClient.get(path`/ai-intake/${sessionId}/brief`);

/** The AI intake: the conversation before a consultation, and the walk-ins that staff open at the front desk. */
export const intakeApi = {
  ...walkInRoutes(apiClient, 'live_camera_staff'),
  ...walkInStaffRoutes(apiClient),
  walkIns: () => apiClient.get('/ai-intake/walk-ins'),
  closeWalkIn: (sessionId: Id, reason?: string) => apiClient.del(path`/ai-intake/walk-ins/${sessionId}`, { reason }),
  claimHandoff: (claim: { code: string; phone?: string }) => apiClient.post('/ai-intake/walk-ins/claim-handoff', claim),

  message: async (turn: object) => normalizeIntake(await apiClient.post('/ai-intake/message', turn)),
  guest: async (turn: object) => normalizeIntake(await apiClient.post('/ai-intake/guest', turn, { auth: false })),
  attachGuest: (guestSessionId: Id, guestToken: string, dependentId?: Id) =>
    apiClient.post(path`/ai-intake/guest/${guestSessionId}/attach`, {
      guestToken,
      dependentId: dependentId || undefined,
    }),
  status,
  getStatus: status,
  brief,
  getBrief: brief,
  defer: (sessionId: Id, deferral: object) =>
    apiClient.post(path`/ai-intake/${sessionId}/defer`, { mode: 'scheduled', ...deferral }),
  abandon: (sessionId: Id, reason?: string) =>
    apiClient.post(path`/ai-intake/${sessionId}/abandon`, reason ? { reason } : {}),
  saveIntake: (consultationId: Id, { otherInfo, lifestyle, ...answers }: Loose) =>
    apiClient.post('/patients/intake', {
      consultationId,
      ...answers,
      lifestyle: describeLifestyle(lifestyle),
      other: otherInfo,
    }),

  verifyNafdac: (check: MedicineCheck) =>
    apiClient.post('/ai-intake/nafdac/verify', check, { asks: true, ...(check.imageBase64 ? heavy : atCounter) }),
  analyzeVision: (image: Loose) =>
    apiClient.post(
      '/ai-intake/vision/analyze',
      { ...image, imageBase64: image.imageBase64 || (image.imageUrl ? undefined : ONE_PIXEL) },
      heavy,
    ),
  callDiarize: (sessionId: Id, audio: object) =>
    apiClient.post(path`/ai-intake/${sessionId}/call-diarize`, audio, heavy),
  copilotSync: (sessionId: Id, update: object) => apiClient.post(path`/ai-intake/${sessionId}/copilot-sync`, update),
};

export const aiIntakeApi = intakeApi;

/** The server takes lifestyle as one text. */
function describeLifestyle(lifestyle: unknown): string | undefined {
  if (!isRecord(lifestyle)) return text(lifestyle)?.trim();
  const alcohol = text(lifestyle.alcohol)?.trim();
  const exercise = text(lifestyle.exercise)?.trim();
  const parts = [lifestyle.smoker && 'Smoker', alcohol && `Alcohol: ${alcohol}`, exercise && `Exercise: ${exercise}`];
  return parts.filter(Boolean).join(', ') || undefined;
}

/** Stands in where there is no picture to look at. */
const ONE_PIXEL =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==';
