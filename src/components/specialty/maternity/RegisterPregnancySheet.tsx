import { useState } from 'react';

import { type HospitalPatientMatch, PatientPicker } from '@/components/shared/PatientPicker';
import { maternityApi } from '@/core/api/endpoints/maternity';
import { fieldsOf, isRecord } from '@/core/base/readers';
import { choicesOf } from '@/core/rules/choices';
import { readDay, readNumber, UNREADABLE, valueOf } from '@/core/rules/typed';
import { useFacilityId } from '@/core/session/useFacilityId';
import { compact } from '@/ui/sending/useFields';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { type PregnancyRecord, readPregnancy } from './pregnancy';

interface RegisterPregnancySheetProps {
  onClose: () => void;
  refresh: () => unknown;
  /** With the new entry of the register, where the server sends it. */
  onRegistered: (pregnancy?: PregnancyRecord) => void;
}

const RISK_LEVELS = choicesOf(['low', 'moderate', 'high']);

/** Else a woman's fifth pregnancy, mistyped, would be booked as her first. */
const countFault = (label: string, typed: string) => readNumber(typed) === UNREADABLE && `${label} must be a number.`;

/** "06/07/2026" would be read as June or as July: a month's difference in the age of the pregnancy. */
const dayFault = (typed: string) => readDay(typed) === UNREADABLE && 'Enter a real date as YYYY-MM-DD.';

/** Whoever has picked the wrong woman keeps what is typed, and none of it waits for that one. */
export function RegisterPregnancySheet({ onRegistered, ...sheet }: RegisterPregnancySheetProps) {
  const facilityId = useFacilityId();
  const [woman, setWoman] = useState<HospitalPatientMatch | null>(null);
  return (
    <FormSheet
      {...sheet}
      visible
      about={woman?.name}
      title="Register Pregnancy (ANC)"
      above={
        <PatientPicker
          facilityId={facilityId}
          label="Search patient by name or phone"
          placeholder="Type name or phone..."
          max={5}
          chosen={woman}
          onChoose={setWoman}
        />
      }
      fields={[
        { name: 'lmpDate', label: 'LMP Date (YYYY-MM-DD)', placeholder: '2026-06-15', check: dayFault },
        { name: 'eddDate', label: 'Expected Due Date (YYYY-MM-DD)', placeholder: '2027-03-22', check: dayFault },
        { name: 'gravida', label: 'Gravida', keyboardType: 'number-pad', half: true },
        { name: 'parity', label: 'Parity', keyboardType: 'number-pad', half: true },
        { name: 'riskLevel', label: 'Risk level', options: RISK_LEVELS },
        {
          name: 'notes',
          label: 'Clinical Notes',
          placeholder: 'Booking blood group, sickle cell or risk notes...',
          multiline: true,
        },
      ]}
      initial={{ gravida: '1', parity: '0', riskLevel: 'low' }}
      check={({ gravida, parity }) =>
        woman ? countFault('Gravida', gravida) || countFault('Parity', parity) : 'Select a registered patient first.'
      }
      send={({ gravida, parity, riskLevel, ...texts }) =>
        maternityApi.registerPregnancy(facilityId, {
          patientId: woman?.id ?? '',
          patientName: woman?.name ?? '',
          gravida: valueOf(readNumber(gravida)) || 1,
          parity: valueOf(readNumber(parity)) ?? 0,
          riskLevel,
          ...compact(texts),
        })
      }
      submit="Save Pregnancy Record"
      ok="Pregnancy registered to ANC register."
      fail="Could not register pregnancy."
      buzz="success"
      then={(answer) => {
        const { pregnancy } = fieldsOf(answer);
        onRegistered(isRecord(pregnancy) ? readPregnancy(pregnancy) : undefined);
      }}
    />
  );
}
