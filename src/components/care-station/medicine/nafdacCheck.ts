/** Whether a medicine may be sold over this counter, by the regulator's register. */
import { fieldsOf, isRecord, text } from '@/core/base/readers';
import { judgeCounterSale } from '@/core/rules/clinical/counterSale';
import { firstStr } from '@/core/rules/words';
import type { ToastOptions } from '@/ui/toast';

export interface MedicineCheck {
  nafdacRegNo: string;
  drugName: string;
  hasActiveLinkedRx: boolean;
  result?: NafdacCheckResult;
}

export const NO_MEDICINE: MedicineCheck = { nafdacRegNo: '', drugName: '', hasActiveLinkedRx: false };

export type NafdacCheckResult = ReturnType<typeof readNafdacCheck>;

export function readNafdacCheck(answer: unknown) {
  const inner = fieldsOf(answer).data;
  const result = fieldsOf([fieldsOf(inner).data, inner, answer].find(isRecord));
  const product = fieldsOf(result.productDetails);
  const sale = judgeCounterSale(result);
  const { samPlanimetry: wound, rdtResult: rdt, telemetry } = result;
  const said = (value: unknown) => firstStr(value) ?? '—';
  return {
    title: text(product.brandName) ?? text(result.type)?.toUpperCase() ?? 'SCAN COMPLETED',
    ...sale,
    nafdacRegNo: firstStr(result.nafdacRegNo),
    authenticityStatus: text(result.authenticityStatus),
    statusBanner: text(fieldsOf(result.ppmvCounterGate).statusBanner),
    findings: [
      isRecord(wound) &&
        `📐 Wound Planimetry: ${said(wound.woundAreaCm2)} cm² (Tissue: ${said(wound.granulationPercentage)}% granulation)`,
      isRecord(rdt) &&
        `🧪 Malaria RDT: ${rdt.controlBandPresent === true ? 'Valid Test' : 'Invalid'} · Parasite: ${said(rdt.speciesDetected)}`,
      isRecord(telemetry) && `⚡ Analysis: ${said(telemetry.latencyMs)}ms · Cached: ${telemetry.cached ? 'Yes' : 'No'}`,
    ].filter((line) => line !== false),
  };
}

/** What is said at once. Only what this counter may sell is called verified. */
export const verdictOf = (result: NafdacCheckResult, drug: string, hasRx: boolean): ToastOptions => {
  const { tone, message } = STANDINGS[standingOf(result, hasRx)];
  return { variant: tone === 'success' ? tone : 'error', message: message.replace('{drug}', () => drug) };
};

export function badgeOf(result: NafdacCheckResult, hasRx: boolean) {
  const { label, tone } = STANDINGS[standingOf(result, hasRx)];
  return { label, tone };
}

function standingOf({ verdict, isControlled, isOpenToPrescription }: NafdacCheckResult, hasRx: boolean) {
  if (verdict !== 'restricted') return verdict;
  if (isControlled) return 'controlled';
  return isOpenToPrescription && hasRx ? 'unlocked' : 'restricted';
}

const STANDINGS = {
  counterfeit: {
    label: 'COUNTERFEIT FLAGGED',
    tone: 'danger',
    message: 'Flagged as counterfeit: {drug}. Do not sell it.',
  },
  none: {
    label: 'NOT RECOGNISED',
    tone: 'danger',
    message: 'No registered medicine found: {drug}. Do not sell it before it has been identified.',
  },
  controlled: {
    label: 'CONTROLLED SUBSTANCE',
    tone: 'urgent',
    message: 'CONTROLLED SUBSTANCE: Illegal at PPMV Counter!',
  },
  restricted: {
    label: 'POM RESTRICTED',
    tone: 'urgent',
    message: 'POM Restricted: Doctor Prescription Required!',
  },
  unlocked: {
    label: 'POM UNLOCKED (e-Rx)',
    tone: 'success',
    message: 'NAFDAC Verified: {drug} (POM Unlocked via e-Rx)',
  },
  cleared: { label: 'OTC PERMITTED', tone: 'success', message: 'NAFDAC Verified: {drug} (Permitted OTC)' },
} as const;

export const licenceClassOf = (role = '') => (role.includes('pharmacy') || role === 'pharmacist' ? 'pharmacy' : 'ppmv');
