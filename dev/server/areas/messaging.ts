import type { Area } from '../api';

export const messagingArea: Area = {
  'POST /notifications/token': () => ({}),
  'DELETE /notifications/token': () => ({}),
  'PATCH /notifications/:id/read': () => ({}),
};
