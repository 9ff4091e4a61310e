import { type DrugCatalogEntry, readDrug } from '@/components/consult/prescribing/drugs';
import { catalogApi } from '@/core/api/endpoints/catalog';
import { inpatientApi, type NewMedication } from '@/core/api/endpoints/inpatient';
import { listOf } from '@/core/base/readers';
import { type DrugSuggestion, forDrug } from '@/core/rules/clinical/drugSuggestion';
import { onlyDigits, readDateTime, valueOf } from '@/core/rules/typed';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Autocomplete } from '@/ui/fields/Autocomplete';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { timesIn, useDraft } from '@/ui/sending/useDraft';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';

import type { Chart } from '../admission/useChart';
import { AlertStrip } from '../AlertStrip';

const BLANK = { drugName: '', dosage: '', route: '', frequency: '', gtin: '', nextTime: '' };
type Fields = typeof BLANK;

interface Draft extends Fields {
  /** What the catalogue has filled in for the chosen drug. */
  suggestion: DrugSuggestion<Fields>;
}

const NEW: Draft = { ...BLANK, suggestion: { drug: '', texts: {} } };

export function PrescribeSheet({ chart, visible, onClose }: { chart: Chart; visible: boolean; onClose: () => void }) {
  const subject = `medication ${chart.admissionId}`;
  const [fields, setFields, send, attempt] = useDraft(subject, NEW, (typed) =>
    timesIn(chart.reads.meds.data?.map(lineOf), lineOf(medicationOf(typed))),
  );
  const { run, busy } = useAction({ thing: subject });
  const write = (change: (now: Draft) => Partial<Draft>) => setFields((now) => ({ ...now, ...change(now) }));
  const set = (name: keyof Fields, text: string) => write(() => ({ [name]: text }));
  const bind = (name: keyof Fields) => ({ value: fields[name], onChangeText: (text: string) => set(name, text) });

  /** Typed or picked, another drug takes nothing of what was filled in for the first. */
  const nameDrug = (drugName: string, next?: DrugSuggestion<Fields>) =>
    write((now) => ({
      ...forDrug<Fields>(now, drugName, now.suggestion, next),
      drugName,
      suggestion: next ?? now.suggestion,
    }));
  const selectDrug = ({ name, commonDosages: [dosage = ''], commonFrequencies: [frequency = ''] }: DrugCatalogEntry) =>
    nameDrug(name, { drug: name, texts: { dosage, frequency } });
  const medication = medicationOf(fields);
  const prescribe = () =>
    run('prescribe', () => send(() => inpatientApi.prescribeMed(chart.admissionId, medication)), {
      check: () =>
        faultOf(medication) ||
        (!chart.isWritable && 'Medication prescribing is not available for the current admission scope'),
      ok: 'Medication prescribed',
      fail: 'Could not prescribe medication',
      then: onClose,
      refresh: () => chart.reloadAfter(attempt),
    });
  // What is typed while the prescription is on its way would be emptied with it.
  const editable = !busy();
  return (
    <Sheet visible={visible} onClose={onClose} title="Prescribe medication">
      <Stack>
        {/* The sheet covers those of the chart. */}
        <AlertStrip allergies={chart.admission?.allergies} />
        <Autocomplete
          label="Drug name"
          placeholder="Start typing a medication…"
          inputProps={{ editable }}
          value={fields.drugName}
          onChangeText={(name) => nameDrug(name)}
          fetchSuggestions={searchDrugs}
          getLabel={({ name }) => name}
          getSublabel={({ genericName, category }) => dots(genericName, category)}
          getKey={({ name }) => name}
          onSelect={selectDrug}
        />
        <Input label="Dosage (e.g. 500mg)" editable={editable} {...bind('dosage')} />
        <Input label="Route (e.g. oral, IV)" autoCapitalize="none" editable={editable} {...bind('route')} />
        <Input
          label="Frequency (e.g. BD, TDS, PRN)"
          autoCapitalize="characters"
          editable={editable}
          {...bind('frequency')}
        />
        <Input
          label="Governed package GTIN"
          placeholder="8, 12, 13, or 14 digits"
          keyboardType="number-pad"
          editable={editable}
          value={fields.gtin}
          onChangeText={(typed) => set('gtin', onlyDigits(typed).slice(0, 14))}
        />
        <Input
          label="Next scheduled time (ISO)"
          placeholder="2026-07-27T14:30:00-04:00"
          autoCapitalize="none"
          editable={editable}
          {...bind('nextTime')}
        />
        <Caption text="A scheduled time is required unless frequency is PRN or STAT. Administration is blocked outside the order’s safety window." />
        <Button label="Prescribe" size="lg" loading={busy()} onPress={prescribe} />
        <Button label="Cancel" variant="ghost" onPress={onClose} />
      </Stack>
    </Sheet>
  );
}

/** A colleague's single dose of the same drug is another order. */
const lineOf = ({ drugName, dosage, route, frequency }: Partial<NewMedication>) =>
  dots(drugName, dosage, route, frequency);

function medicationOf({ drugName, dosage, route, frequency, gtin, nextTime }: Fields): NewMedication {
  const next = valueOf(readDateTime(nextTime));
  return {
    drugName: drugName.trim(),
    dosage: dosage.trim(),
    route: route.trim(),
    frequency: frequency.trim().toUpperCase(),
    gtin,
    scheduledTimes: next ? [next.toISOString()] : [],
  };
}

function faultOf({ drugName, dosage, route, frequency, gtin, scheduledTimes }: NewMedication): string | false {
  if (![drugName, dosage, route, frequency, gtin].every(Boolean))
    return 'Drug, dosage, route, frequency, and governed GTIN are required';
  const needsTime = frequency !== 'PRN' && frequency !== 'STAT';
  return needsTime && !scheduledTimes.length && 'Enter a valid next scheduled date and time';
}

const searchDrugs = async (wanted: string) => listOf(await catalogApi.drugs(wanted)).flatMap(readDrug);
