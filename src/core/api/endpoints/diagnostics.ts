import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import type { CreditTerms } from './creditTerms';

export interface NewDiagnosticOrder {
  consultationId: Id;
  tests: { key: string; name: string }[];
  performerFacilityId?: Id;
  note?: string;
}

export interface RapidTestResult {
  testKey: string;
  result: string;
  notes?: string;
}

export interface DiagnosticPayment extends CreditTerms {
  method: string;
  amountReceived: number;
  upfrontAmount?: number;
  deferBalanceToCredit?: boolean;
  partialDeposit?: boolean;
}

/** Rapid tests that a doctor orders during a consultation and a nearby facility carries out. */
export const diagnosticsApi = {
  order: (order: NewDiagnosticOrder) => apiClient.post('/diagnostics', order),
  worklist: () => apiClient.get('/diagnostics/worklist'),
  mine: () => apiClient.get('/diagnostics/mine'),
  patientActive: () => apiClient.get('/diagnostics/patient/active'),
  getCapabilities: (facilityId: Id) => apiClient.get(path`/facilities/${facilityId}/diagnostic-capabilities`),
  accept: (orderId: Id, price: { catalogItemId: string } | { amount: number }) =>
    apiClient.post(path`/diagnostics/${orderId}/accept`, price),
  markPaid: (orderId: Id, payment: DiagnosticPayment) =>
    apiClient.post(path`/diagnostics/${orderId}/mark-paid`, payment, { keyName: 'rapid_test_pay' }),
  patientChoice: (orderId: Id, choice: string) =>
    apiClient.post(path`/diagnostics/${orderId}/patient-choice`, { choice }),
  transfer: (orderId: Id, body: { targetFacilityId: Id; reason: string }) =>
    apiClient.post(path`/diagnostics/${orderId}/transfer`, body),
  submitResults: (orderId: Id, results: RapidTestResult[]) =>
    apiClient.post(path`/diagnostics/${orderId}/results`, { results }),
  cancel: (orderId: Id) => apiClient.post(path`/diagnostics/${orderId}/cancel`),
};
