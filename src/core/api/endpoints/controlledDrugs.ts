import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { fieldsOf, isRecord, listOf } from '@/core/base/readers';

/** What waits because a prescription holds a controlled drug. */
export const controlledDrugAlertsApi = {
  async platformControlledAlerts({ status, limit }: { status?: string; limit?: number } = {}) {
    const envelope = await apiClient.requestFull('/pharmacies/platform/prescriptions/controlled-alerts', {
      query: { status: status || undefined, limit: Number.isFinite(limit) ? limit : undefined },
    });
    const items = listOf(envelope.data);
    const summary = fieldsOf(envelope.summary);
    const count = (given: unknown, counted: number) => (typeof given === 'number' ? given : counted);
    const having = (workflowStatus: string) =>
      items.filter((item) => fieldsOf(item).workflowStatus === workflowStatus).length;
    return {
      items,
      summary: {
        pendingCount: count(summary.pendingCount, having('pending_pharmacist_review')),
        changesRequestedCount: count(summary.changesRequestedCount, having('changes_requested')),
        totalActiveAlerts: count(summary.totalActiveAlerts, items.length),
      },
    };
  },

  platformPendingReviewList: async () =>
    listOf(await apiClient.get('/pharmacies/platform/prescriptions/review', { status: 'pending_pharmacist_review' })),

  facilityControlledAlertsCount: async (facilityId: Id) =>
    listOf(
      await apiClient.get(path`/pharmacies/${facilityId}/compliance/controlled-substances`),
      ...['alerts', 'discrepancies', 'items'],
    ).length,
};

/** Only a clear "true" marks a drug: a text or a number does not. */
export function isControlledPrescription(prescription: unknown): boolean {
  const { isControlled, containsControlledSubstance, controlledMedications, medications } = fieldsOf(prescription);
  return (
    isControlled === true ||
    containsControlledSubstance === true ||
    listOf(controlledMedications).length > 0 ||
    listOf(medications).filter(isRecord).some(isControlledMedication)
  );
}

const isControlledMedication = ({ isControlled, controlled, drugClass }: Record<string, unknown>) =>
  isControlled === true || controlled === true || String(drugClass).toLowerCase() === 'controlled';
