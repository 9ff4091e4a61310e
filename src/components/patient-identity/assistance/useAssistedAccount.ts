import { useState } from 'react';

import { patientAssistanceApi } from '@/core/api/endpoints/patientAssistance';
import { useLoad } from '@/core/data/useLoad';
import { localIsoDaysFromNow } from '@/core/rules/days';
import { useAction, type ActionWords } from '@/ui/sending/useAction';
import { useClosed } from '@/ui/sending/useClosed';
import { useKept } from '@/ui/sending/useKept';
import { useErrorToast } from '@/ui/useErrorToast';

import {
  readOverview,
  REVISIT_REASON,
  useStaffFacility,
  type AccountForm,
  type AssistedPatientOverview,
} from './assistedPatient';

const blanks = () => ({
  idType: 'national_id',
  idNumber: '',
  idNotes: '',
  date: localIsoDaysFromNow(14),
  startTime: '10:00',
  reason: REVISIT_REASON,
});

const NOTHING_TYPED = {};

type Values = AccountForm & ReturnType<typeof blanks>;
type TextName = { [Name in keyof Values]: Values[Name] extends string ? Name : never }[keyof Values];

/** One patient's account while staff work on it. */
export interface AssistedAccount {
  patientId: string;
  overview: AssistedPatientOverview;
  /** What the server holds, under what has been typed since. */
  values: Values;
  change: (changed: Partial<Values>) => void;
  bind: (name: TextName) => { value: string; onChangeText: (text: string) => void };
  /** A code is on its way to this phone. A sandbox says what it is. */
  sentCode?: { phone: string; hint?: string };
  setSentCode: (sent: AssistedAccount['sentCode']) => void;
  write: <Answer>(key: string, send: () => Promise<Answer>, words: ActionWords<Answer>) => Promise<boolean>;
  busy: (key: string) => boolean;
  /** Reads the account again once these fields are saved. What was typed into others stays. */
  reload: (...saved: (keyof Values)[]) => void;
}

/** There is no account to work on until the patient's own overview has come. */
export function useAssistedAccount(patientId: string) {
  const staffFacility = useStaffFacility();
  const load = async () => readOverview(await patientAssistanceApi.getOverview(patientId), staffFacility);
  const read = useLoad(patientId, load, { on: 'open', fail: 'Could not load patient account' });
  const subject = `assisted account ${patientId}`;
  const [first] = useState(blanks);
  const [typed, setTyped] = useKept<Partial<Values>>(subject, NOTHING_TYPED);
  // The next opening shows the account as it is on record, and the visit or sighting that may have arrived as it was sent.
  useClosed(subject, () =>
    setTyped((now) => Object.fromEntries(Object.entries(now).filter(([name]) => name in first))),
  );
  const [sentCode, setSentCode] = useState<AssistedAccount['sentCode']>();
  const { run, busy } = useAction({ thing: subject });
  const { data: overview } = read;
  useErrorToast(read);

  if (!overview) return { read, account: undefined };

  const values = { ...first, ...overview.form, ...typed };
  const change = (changed: Partial<Values>) => setTyped((now) => ({ ...now, ...changed }));
  const reload = (...saved: (keyof Values)[]) => {
    // Should the read fail, the form must not fall back to what was just replaced.
    const stored = saved.filter((name) => name in overview.form).map((name) => [name, values[name]]);
    read.update((held) => ({ ...held, form: { ...held.form, ...Object.fromEntries(stored) } }));
    setTyped((now) => {
      const unsaved = { ...now };
      for (const name of saved) if (now[name] === typed[name]) delete unsaved[name];
      return unsaved;
    });
    void read.reload();
  };
  const account: AssistedAccount = {
    patientId,
    overview,
    values,
    change,
    bind: (name) => ({ value: values[name], onChangeText: (text) => change({ [name]: text }) }),
    sentCode,
    setSentCode,
    write: (key, send, words) => run(key, send, { buzz: 'both', about: overview.name, ...words }),
    busy,
    reload,
  };
  return { read, account };
}
