import { useState } from 'react';

import { openPrescription } from '@/components/queue/links';
import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { hasStatus } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import { type Prescription, readPrescription } from '@/core/rules/clinical/prescription';
import { useFront } from '@/ui/screens/useFront';
import { useAction } from '@/ui/sending/useAction';

import { DispensingSheets } from '../dispensing/DispensingSheets';
import { DISPENSE_WAITS, type Dispensed, hasWaitingDispense } from '../dispensing/dispense';
import { obstacleOf, refusalWords } from '../dispensing/refusals';
import { type Dispense, selectAll } from '../dispensing/selection';
import { useDispensing } from '../dispensing/useDispensing';
import { eligibleFor, usePartnerPharmacies } from '../partners';
import { readSiteCopy } from './resolve';

/** One dispense at a time, also once the result that it was pressed on is gone. */
export const AT_SCANNER = { exclusive: true, thing: 'scanned prescription' };

/** What a scan has made known of a prescription. */
export interface Scanned {
  id?: string;
  number?: string;
}

export type ScanDispensing = ReturnType<typeof useScanDispensing>;

/** Claiming and dispensing straight from a scan. A step of identity is left to the prescription's own screen. */
export function useScanDispensing({ id = '', number }: Scanned, facilityId: string, clearScan: () => void) {
  const { run, busy: isHandingOver } = useAction(AT_SCANNER);
  // A claim or a reading is about this result alone: left unanswered, it holds up no next one.
  const own = useAction({ exclusive: true });
  const busy = (name?: string) => isHandingOver(name) || own.busy(name);
  const front = useFront();
  const partners = usePartnerPharmacies();
  // The site's own, with its quantities: there is none before it was claimed.
  const [copy, setCopy] = useState<Prescription>();
  const [what, setWhat] = useState('whole-pack');
  const rx = copy ?? { ...readPrescription({}), id, number };
  const about = `Rx ${rx.number ?? id}`;
  const readCopy = async () => {
    const now = await readSiteCopy(facilityId, id);
    setCopy(now);
    return now;
  };
  const handOver = () => {
    if (!front.isInFront()) return;
    clearScan();
    openPrescription(id);
  };

  const dispensing = useDispensing(rx, {
    run: (name, send, words) => run(`${name} ${id}`, send, { about, ...words }),
    give: (send) => send(),
    readNow: ({ kind }) => {
      if (kind === 'partial') return readCopy();
      const now = readSiteCopy(facilityId, id);
      return copy ? now : now.catch(() => rx);
    },
    reload: async () => {},
    newsOf,
    wordsOf: (failure, { kind }) => (obstacleOf(failure) === 'code' ? null : refusalWords(failure, FAILED[kind])),
    onRefused: (failure, _, { show, setCode }) => {
      const obstacle = obstacleOf(failure);
      if (obstacle === 'code') {
        setCode('');
        show('code');
      }
      if (obstacle === 'physicalId' || obstacle === 'verification') handOver();
    },
    onDispensed: ({ remainder }) => remainder ?? clearScan(),
  });

  const claim = () =>
    own.run('claim', () => pharmacyApi.claimWalkIn({ prescriptionCode: id }), {
      about,
      ok: (answer) => text(fieldsOf(answer).message) ?? 'Prescription claimed into your queue!',
      fail: 'Failed to claim prescription',
      then: clearScan,
      open: () => openPrescription(id),
    });

  const readLines = async () => {
    const known = await readCopy().catch((failure: unknown) => {
      if (hasStatus(failure, 404)) throw failure;
      return copy;
    });
    // By the code alone nobody knows how much was prescribed: 1 of 30 tablets would read as all of it.
    if (!known) throw new Error('The prescribed quantities could not be read. Dispense from the prescription itself.');
    if (!known.medications.length) {
      throw new Error('No medication lines found for partial dispense. Open Prescription Details.');
    }
  };
  const openPartial = () =>
    own.run('lines', readLines, {
      refusals: { 404: 'Claim this prescription for your pharmacy first.' },
      check: () => hasWaitingDispense(id) && DISPENSE_WAITS,
      then: () => {
        partners.loadOnce();
        setWhat('partial');
        dispensing.open('partial');
      },
      otherwise: (failure) => hasStatus(failure, 404) || handOver(),
    });

  const andClear = (close: () => void) => () => {
    close();
    clearScan();
  };
  const { close, closeRemainder } = dispensing;
  return {
    busy,
    isDispensing: busy(`pack ${id}`),
    readCopy,
    copy,
    claim,
    handOver,
    dispenseWhole: dispensing.submitPack,
    openPartial,
    /** They take the place of the result. */
    sheets: (dispensing.sheet || dispensing.remainder) && (
      <DispensingSheets
        prescription={rx}
        lines={selectAll(rx.medications)}
        pharmacies={eligibleFor(rx, partners.list)}
        dispensing={{ ...dispensing, close: andClear(close), closeRemainder: andClear(closeRemainder) }}
        busy={busy()}
        codeWords={{
          title: 'Controlled Substance OTP',
          text: `Enter the patient's 6-digit OTP to authorize ${what} dispensing.`,
          verb: 'Verify OTP & Dispense',
        }}
      />
    ),
  };
}

function newsOf({ kind }: Dispense, { queued }: Dispensed): string {
  if (kind === 'full') return 'Whole-pack prescription dispensed';
  return queued ? 'Partial dispense saved offline — will sync' : 'Partial dispense (-REM) recorded';
}

const FAILED = { full: 'Could not dispense prescription', partial: 'Could not record partial dispense' };
