import { consultationsApi } from '@/core/api/endpoints/consultations';
import { getErrorMessage, isAmbiguousApiFailure } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { callForHelp } from '@/ui/sending/callForHelp';
import { useAction } from '@/ui/sending/useAction';

import { asRead } from '../imaging/asRead';
import { type RadiologyResult, withAcknowledged } from '../imaging/radiologyResult';
import { readConsultation } from './consultation';
import type { ConsultRecords } from './useConsultRecords';

/** What a single tap does to the visit. It goes on, and its button stays busy, while the person looks at another tab. */
export function useVisitSteps(
  id: string,
  clinicianId: string,
  { change, changeSummary, loadConsult, reloadConsultOrders }: ConsultRecords,
) {
  const { run, busy } = useAction();

  function claimInConsult(): void {
    const claim = async () => {
      await consultationsApi.claim(id);
      // On a weak line it may take long until the record says so, and only whose patient it is may call them.
      change(({ raw }) => readConsultation({ ...raw, doctorId: clinicianId }));
      // The patient is the doctor's either way, and the next load starts what isn't started.
      await consultationsApi.setStatus(id, 'in_progress').catch(() => {});
    };
    void run('claim', claim, {
      ok: 'Patient claimed — consultation started',
      fail: 'Could not claim patient',
      refresh: loadConsult,
    });
  }

  function onEscalate(reason: string): void {
    // One that hangs in a dead spot must not hold back the next.
    void run(`escalate ${Date.now()}`, () => consultationsApi.escalate(id, reason), {
      // The chip says "requested" either way, so a failure in other words would be easy to overlook.
      word: (failure) =>
        isAmbiguousApiFailure(failure)
          ? callForHelp('Call the doctor directly.').word(failure)
          : `Escalation was NOT sent. Call the doctor directly. (${getErrorMessage(failure)})`,
      ok: (answer) =>
        fieldsOf(answer).notifiedAssignedDoctor === true
          ? 'Escalation sent — the doctor has been alerted'
          : 'Escalation recorded — facility doctors have been alerted',
      refresh: loadConsult,
    });
  }

  function onQuickAcknowledgeRad(report: RadiologyResult): void {
    const resultId = report.id;
    // Without a note: one that nobody wrote for this report would replace a colleague's interpretation.
    const acknowledge = async () => {
      await consultationsApi.acknowledgeResult(id, { resultId, resultType: 'radiology' });
      changeSummary((summary) => withAcknowledged(summary, resultId));
    };
    void run(resultId, acknowledge, {
      step: asRead(id, report),
      ok: 'Radiology report acknowledged',
      fail: 'Could not acknowledge report',
      refresh: reloadConsultOrders,
    });
  }

  return {
    claimInConsult,
    isClaiming: busy('claim'),
    onEscalate,
    onQuickAcknowledgeRad,
    isAcknowledging: (resultId: string) => busy(resultId),
  };
}
