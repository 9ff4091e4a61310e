import type { StructuredHistory } from '@/core/api/endpoints/consultations';

import { DoctorStructuredHistorySheet } from '../history/DoctorStructuredHistorySheet';
import type { KnownHistory } from '../history/structuredHistory';
import { RadiologyOrderSheet, type RadiologyOrderSheetProps } from './RadiologyOrderSheet';
import type { RadiologyResult } from './radiologyResult';
import { RadiologyResultReviewSheet } from './RadiologyResultReviewSheet';

interface ConsultRadiologyModalsProps
  extends KnownHistory, Omit<RadiologyOrderSheetProps, 'visible' | 'onClose' | 'refresh' | 'patientSummary'> {
  consultationId: string;
  showRadOrder: boolean;
  onCloseRadOrder: () => void;
  selectedRadResult: RadiologyResult | null | undefined;
  onCloseRadResult: () => void;
  onAcknowledged: (resultId: string, note?: string) => void;
  showDoctorHx: boolean;
  onCloseDoctorHx: () => void;
  onHistorySaved: (history: StructuredHistory) => void;
  isDone: boolean;
  onReloadOrders: () => unknown;
}

/** The three sheets of a consultation after which its patient summary is read again. */
export const ConsultRadiologyModals = (props: ConsultRadiologyModalsProps) => (
  <>
    <RadiologyOrderSheet
      {...props}
      visible={props.showRadOrder}
      onClose={props.onCloseRadOrder}
      refresh={props.onReloadOrders}
    />
    <RadiologyResultReviewSheet
      {...props}
      visible={!!props.selectedRadResult}
      result={props.selectedRadResult}
      onClose={props.onCloseRadResult}
      refresh={props.onReloadOrders}
    />
    <DoctorStructuredHistorySheet
      {...props}
      visible={props.showDoctorHx}
      onClose={props.onCloseDoctorHx}
      onSaved={props.onHistorySaved}
      refresh={props.onReloadOrders}
    />
  </>
);
