/** Whether a medicine may be sold over this counter, by the regulator's register. */
import { fieldsOf, isRecord, text } from '@/core/base/readers';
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
  const gate = fieldsOf(result.ppmvCounterGate);
  const product = fieldsOf(result.productDetails);
  const { samPlanimetry: wound, rdtResult: rdt, telemetry } = result;
  const said = (value: unknown) => firstStr(value) ?? '—';
  return {
    title: text(product.brandName) ?? text(result.type)?.toUpperCase() ?? 'SCAN COMPLETED',
    isRefused: gate.allowedAtPpmvCounter === false,
    isCounterfeit: result.authenticityStatus === 'counterfeit_flagged',
    drugClasses: [product.drugClass, result.drugClass].flatMap((word) => text(word) ?? []),
    nafdacRegNo: firstStr(result.nafdacRegNo),
    authenticityStatus: text(result.authenticityStatus),
    statusBanner: text(gate.statusBanner),
    findings: [
      isRecord(wound) &&
        `📐 Wound Planimetry: ${said(wound.woundAreaCm2)} cm² (Tissue: ${said(wound.granulationPercentage)}% granulation)`,
      isRecord(rdt) &&
        `🧪 Malaria RDT: ${rdt.controlBandPresent === true ? 'Valid Test' : 'Invalid'} · Parasite: ${said(rdt.speciesDetected)}`,
      isRecord(telemetry) && `⚡ Analysis: ${said(telemetry.latencyMs)}ms · Cached: ${telemetry.cached ? 'Yes' : 'No'}`,
    ].filter((line) => line !== false),
  };
}

/** What is said at once. A counterfeit is never called verified, whatever the counter may sell. */
export function verdictOf(result: NafdacCheckResult, drug: string, hasRx: boolean): ToastOptions {
  const [drugClass] = result.drugClasses;
  if (result.isRefused) {
    const isControlled = drugClass === 'controlled';
    return {
      variant: 'error',
      message: isControlled
        ? 'CONTROLLED SUBSTANCE: Illegal at PPMV Counter!'
        : 'POM Restricted: Doctor Prescription Required!',
    };
  }
  if (result.isCounterfeit) return { variant: 'error', message: `Flagged as counterfeit: ${drug}. Do not sell it.` };
  const leave = hasRx && drugClass === 'pom' ? 'POM Unlocked via e-Rx' : 'Permitted OTC';
  return { variant: 'success', message: `NAFDAC Verified: ${drug} (${leave})` };
}

export function badgeOf({ isRefused, isCounterfeit, drugClasses }: NafdacCheckResult, hasRx: boolean) {
  if (isRefused) {
    const label = drugClasses.includes('controlled') ? 'CONTROLLED SUBSTANCE' : 'POM RESTRICTED';
    return { label, tone: 'urgent' } as const;
  }
  if (isCounterfeit) return { label: 'COUNTERFEIT FLAGGED', tone: 'danger' } as const;
  const label = hasRx && drugClasses.includes('pom') ? 'POM UNLOCKED (e-Rx)' : 'OTC PERMITTED';
  return { label, tone: 'success' } as const;
}

export const licenceClassOf = (role = '') => (role.includes('pharmacy') || role === 'pharmacist' ? 'pharmacy' : 'ppmv');
