/*
 * Reads staff, accounting and IT data for the back office; each call is a GET. Methods that accept
 * a query hand it to apiClient as it comes, while a single staff member or invoice is addressed by
 * its identifier in the path, which is therefore required.
 */
import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export const hrAdminApi = {
  metrics: () => apiClient.get('/hr/metrics/summary'),
  roleSummary: () => apiClient.get('/hr/roles/summary'),
  staff: (query?: Query) => apiClient.get('/hr/staff', query),
  staffMember: (userId: Id) => apiClient.get(path`/hr/staff/${userId}`),
  staffCredentials: (userId: Id) => apiClient.get(path`/hr/staff/${userId}/credentials`),
  activityLog: (query?: Query) => apiClient.get('/hr/activity-log', query),
};

export const accountingApi = {
  overview: () => apiClient.get('/accounting/overview'),
  invoices: (query?: Query) => apiClient.get('/accounting/invoices', query),
  invoice: (invoiceId: Id) => apiClient.get(path`/accounting/invoices/${invoiceId}`),
  revenueTrends: (query?: Query) => apiClient.get('/accounting/revenue/trends', query),
  anomalies: () => apiClient.get('/accounting/ai/anomalies'),
};

export const itAdminApi = {
  integrations: () => apiClient.get('/it/integrations'),
  jobs: () => apiClient.get('/it/jobs'),
};
