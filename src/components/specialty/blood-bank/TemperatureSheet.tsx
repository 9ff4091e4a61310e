import { useState } from 'react';

import { bloodBankApi } from '@/core/api/endpoints/bloodBank';
import { ApiError, isRefusal } from '@/core/api/errors';
import { readNumber, valueOf } from '@/core/rules/typed';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Caption } from '@/ui/Caption';
import { FormSheet } from '@/ui/sheets/FormSheet';

interface TemperatureSheetProps {
  visible: boolean;
  onClose: () => void;
  refresh: () => unknown;
}

/** A refrigerator's are often written as "+4". */
const celsiusOf = (typed: string) => valueOf(readNumber(typed.trim().replace(/^\+(?=\d)/, ''), { signed: true }));

export function TemperatureSheet(sheet: TemperatureSheetProps) {
  const facilityId = useFacilityId();
  const [lastLocation, setLastLocation] = useState('');
  return (
    <FormSheet
      {...sheet}
      title="Log a temperature"
      fields={[
        {
          name: 'location',
          label: 'Storage location or device ID',
          placeholder: 'e.g. FRIDGE-2',
          autoCapitalize: 'characters',
        },
        {
          name: 'temperature',
          label: 'Temperature (°C)',
          placeholder: 'e.g. 4.2',
          keyboardType: 'numbers-and-punctuation',
        },
        { name: 'note', label: 'Note (optional)', placeholder: 'Anything the next shift should know', multiline: true },
      ]}
      initial={{ location: lastLocation }}
      check={({ location, temperature }) =>
        location.trim()
          ? celsiusOf(temperature) === undefined && 'Enter the temperature as a number.'
          : 'Enter the storage location or device ID.'
      }
      send={async ({ location, temperature, note }, { at }) => {
        const equipmentId = location.trim();
        const reading = {
          equipmentId,
          temperatureC: Number(celsiusOf(temperature)),
          recordedAt: new Date(at).toISOString(),
          note: note.trim() || undefined,
        };
        await bloodBankApi.logColdChain(facilityId, reading).catch((failure: unknown) => {
          // The next refrigerator's reading may be in the form by then.
          if (!isRefusal(failure)) throw failure;
          throw new ApiError(failure.status, `${equipmentId}: ${failure.message}`, failure.code, failure.data);
        });
        setLastLocation(location);
      }}
      submit="Save reading"
      ok="Temperature logged"
      fail="Could not log this reading."
      draft={`cold store ${facilityId}`}
      readings={`cold store ${facilityId}`}
    >
      <Caption text="Recorded as of now, against your account. This screen does not judge whether the reading is in range — acceptance limits differ per component and are applied on the server." />
    </FormSheet>
  );
}
