import { useEffect, useRef, useState } from 'react';

import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { getErrorMessage, isAmbiguousApiFailure } from '@/core/api/errors';
import { netStatus } from '@/core/api/netStatus';
import { useNetworkState } from '@/core/data/useNetworkState';
import { dots } from '@/core/rules/words';
import { authenticateWithBiometric } from '@/core/session/biometricVault';
import { useAction } from '@/ui/sending/useAction';
import { useKept } from '@/ui/sending/useKept';
import { toast } from '@/ui/toast';

import type { Chart } from '../admission/useChart';
import {
  type BedsideFailure,
  askOf,
  BLOCKED,
  blocked,
  CHECKS_FAILED,
  hasExpired,
  MAYBE_RECORDED,
  nearestTime,
  type PpidAuthorization,
  type PpidStage,
  readAuthorization,
  readStart,
  SCAN_FAILED,
  unknownOutcome,
  Unsure,
} from './bedside';
import { localTime, type MedicationAdministration } from './medication';

export interface BedsideDose {
  chart: Chart;
  /** As the record has it now. */
  medication: MedicationAdministration;
  onClose: () => void;
}

export type BedsideCheck = ReturnType<typeof useBedsideCheck>;

/** What the nurse enters. Dose and route are read off what was prepared, so they never start from the order. */
const BLANK = { code: '', isNameStated: false, isBirthStated: false, dose: '', route: '', scheduledFor: '', pin: '' };

/**
 * One dose's way from wristband to signature. Whatever goes wrong, it starts over with nothing of the former attempt:
 * no scan and no authorization is used twice.
 */
export function useBedsideCheck({ chart, medication, onClose }: BedsideDose) {
  const { admissionId } = chart;
  const { administrationId, drugName = 'Medication' } = medication;
  const [stage, setStage] = useState<PpidStage>({ step: 'wristband' });
  const [entries, setEntries] = useState(BLANK);
  const [failure, setFailure] = useState<BedsideFailure>();
  // Once a dose may have been recorded, no later failure may say that none was: nor after a look at the record, which may
  // be an old one.
  const [isInDoubt, setInDoubt] = useKept(`dose in doubt ${administrationId}`, false);
  const { online } = useNetworkState();
  const { run, busy } = useAction();

  // Starting over or leaving ends an attempt: its late answers change nothing, and its requests hold no button.
  const [attempt, setAttempt] = useState(0);
  const current = useRef(0);
  useEffect(() => {
    current.current = attempt;
    return () => void (current.current = -1);
  }, [attempt]);
  const isCurrent = () => current.current === attempt;

  const enter = (change: Partial<typeof BLANK>) => setEntries((now) => ({ ...now, ...change }));
  const restart = (kept: Partial<typeof BLANK>, why?: BedsideFailure) => {
    current.current = attempt + 1;
    setAttempt(attempt + 1);
    setStage({ step: 'wristband' });
    setEntries({ ...BLANK, ...kept });
    setFailure(why);
  };
  const reset = () => restart({});
  const failAndRestart = (thrown: unknown, fallback: string) => {
    const isUnsure = isInDoubt || thrown instanceof Unsure;
    if (isCurrent()) restart({ code: entries.code }, isUnsure ? unknownOutcome(thrown) : blocked(thrown, fallback));
  };
  // A colleague may withhold the dose while it is being checked, which the server's checks don't ask about.
  const { refresh: readRecord } = chart.reads.meds;
  const ask = <Answer>(send: () => Promise<Answer>) => askOf(() => chart.lookUpDose(administrationId), send);

  async function processCode(read: string) {
    const code = read.trim();
    if (!code || !online || busy(attempt)) return;
    setFailure(undefined);
    if (stage.step === 'package') {
      setStage({ ...stage, step: 'confirm', packageCode: code });
      return enter({ code: '' });
    }
    if (stage.step !== 'wristband') return;
    const send = async () => readStart(await inpatientApi.startPpid(admissionId, administrationId, code));
    await run(attempt, () => ask(send), {
      word: () => null,
      otherwise: (thrown) => failAndRestart(thrown, SCAN_FAILED),
      then: (start) => {
        if (!isCurrent()) return;
        void readRecord();
        setStage({ step: 'package', start });
        setEntries({ ...BLANK, scheduledFor: nearestTime(start.order.scheduledTimes) });
      },
    });
  }

  function verify() {
    if (stage.step !== 'confirm') return;
    const check = {
      sessionToken: stage.start.sessionToken,
      drugBarcode: stage.packageCode,
      nameConfirmed: entries.isNameStated,
      dateOfBirthConfirmed: entries.isBirthStated,
      observedDose: entries.dose.trim(),
      observedRoute: entries.route.trim(),
      scheduledFor: entries.scheduledFor,
    };
    const send = async () => readAuthorization(await inpatientApi.verifyPpid(admissionId, administrationId, check));
    void run(attempt, () => ask(send), {
      check: () => {
        if (!online) return 'Medication safety verification requires a live connection.';
        if (!check.nameConfirmed || !check.dateOfBirthConfirmed)
          return 'Ask the patient to state both name and date of birth, then confirm both.';
        const isComplete = check.observedDose && check.observedRoute && check.scheduledFor;
        return !isComplete && 'Dose, route, and scheduled time are required.';
      },
      word: () => null,
      otherwise: (thrown) => failAndRestart(thrown, CHECKS_FAILED),
      then: (authorization) => {
        if (!isCurrent()) return;
        void readRecord();
        setStage({ step: 'verified', authorization });
      },
    });
  }

  /** Starts over, saying why, unless the authorization can be sent this very moment. */
  function isStillGood(authorization: PpidAuthorization): boolean {
    if (!isCurrent()) return false;
    const obstacle = netStatus.getState().online
      ? hasExpired(authorization) && 'The safety authorization expired. Repeat the bedside verification.'
      : 'Administration is blocked offline. Reconnect and repeat the bedside verification.';
    if (!obstacle) return true;
    toast.error(obstacle);
    reset();
    return false;
  }

  async function sign(authorization: PpidAuthorization) {
    if (!isStillGood(authorization)) return;
    const isConfirmed = await authenticateWithBiometric('Confirm nurse medication administration');
    // The prompt stays open for as long as the nurse leaves it.
    if (!isStillGood(authorization)) return;
    const nursePin = isConfirmed ? undefined : entries.pin.trim();
    if (!isConfirmed && nursePin?.length !== 4)
      return toast.error('Biometric confirmation or a 4-digit Nurse PIN is required for dual sign-off.');
    await run(attempt, () => ask(() => record(authorization, nursePin)), {
      // Told also to a nurse who has gone on, be it to the same drug's next dose: she must know which one to give again.
      about: dots(drugName, localTime(entries.scheduledFor), chart.patientName),
      ok: 'Medication administered and recorded',
      word: (thrown) =>
        isAmbiguousApiFailure(thrown) || thrown instanceof Unsure ? MAYBE_RECORDED : getErrorMessage(thrown, BLOCKED),
      isCurrent,
      then: () => {
        reset();
        onClose();
      },
      otherwise: notConfirmed,
      refresh: chart.reload,
    });
  }

  async function record({ token }: PpidAuthorization, nursePin?: string) {
    const signed = { status: 'administered', ppidAuthorization: token, nursePin } as const;
    try {
      await inpatientApi.administerMed(admissionId, administrationId, signed);
    } catch (thrown) {
      // Also for a nurse who has closed the sheet by now.
      if (isAmbiguousApiFailure(thrown)) setInDoubt(true);
      throw thrown;
    }
    setInDoubt(false);
    chart.setDose(administrationId, 'administered');
  }

  function notConfirmed(thrown: unknown) {
    if (!isAmbiguousApiFailure(thrown)) return failAndRestart(thrown, BLOCKED);
    restart({}, unknownOutcome(thrown));
  }

  // Busy from before the prompt, so that a second press can't send the authorization again.
  const signing = `sign ${attempt}`;
  const administer = () => stage.step === 'verified' && void run(signing, () => sign(stage.authorization));
  const isBusy = busy(attempt) || busy(signing);

  return { stage, entries, enter, failure, online, isBusy, processCode, verify, administer, reset };
}
