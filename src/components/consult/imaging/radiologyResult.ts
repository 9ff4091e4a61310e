import { fieldsOf, listOf, type Loose, text } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';
import { readMoment } from '@/core/rules/time';
import { firstStr } from '@/core/rules/words';

/** A stored picture or file of a report. */
export interface RadiologyImage {
  fileId?: string;
  isDicom: boolean;
  /** The time-limited link, else the plain one. */
  link?: string;
  fileType?: string;
  caption?: string;
  fileName?: string;
}

/** A radiologist's report. */
export interface RadiologyResult {
  /** Empty when it has none: it can then be read, but not linked or acknowledged. */
  id: string;
  title: string;
  modality?: string;
  status: string;
  criticality?: string;
  standardizedScore?: string;
  accessionNumber?: string;
  findings?: string;
  impression?: string;
  recommendation?: string;
  providerComment?: string;
  acknowledgedAt?: string;
  images: RadiologyImage[];
}

export const isCritical = ({ criticality = '' }: RadiologyResult): boolean => criticality.toLowerCase() === 'critical';

/** A patient summary, as the server sent it, once this report has been acknowledged. */
export const withAcknowledged = (summary: Loose, id: string, note?: string): Loose => ({
  ...summary,
  radiologyResults: recordsOf(summary.radiologyResults).map((report) =>
    firstStr(report.resultId, report.id) === id
      ? { ...report, acknowledgedAt: new Date().toISOString(), providerComment: note ?? report.providerComment }
      : report,
  ),
});

/** The same once it lists an order that was just placed. */
export const withImagingOrder = (summary: Loose, order: unknown): Loose => ({
  ...summary,
  radiologyOrders: [order, ...listOf(summary.radiologyOrders)],
});

/** An imaging order, as a consultation lists it. */
export interface RadiologyOrderRow {
  id: string;
  title: string;
  centerName?: string;
  accessionNumber?: string;
  status: string;
}

export function readRadiologyResult(answer: unknown): RadiologyResult {
  const report = fieldsOf(answer);
  return {
    id: firstStr(report.resultId, report.id) ?? '',
    title: firstStr(report.studyName, report.modality) ?? 'Radiology Report',
    modality: firstStr(report.modality),
    status: firstStr(report.reportStatus, report.status) ?? 'final',
    criticality: firstStr(report.criticality),
    standardizedScore: firstStr(report.standardizedScore),
    accessionNumber: firstStr(report.accessionNumber),
    findings: firstStr(report.findings),
    impression: firstStr(report.impression),
    recommendation: firstStr(report.recommendation),
    providerComment: firstStr(report.providerComment),
    acknowledgedAt: text(report.acknowledgedAt) ?? readMoment(report.acknowledgedAt || null)?.toISOString(),
    images: readRadiologyImages(report),
  };
}

/** The `images` of a report, or of the answer that renews their links. */
export const readRadiologyImages = (answer: unknown): RadiologyImage[] =>
  listOf(fieldsOf(answer).images).map(readRadiologyImage);

function readRadiologyImage(answer: unknown): RadiologyImage {
  const image = fieldsOf(answer);
  return {
    fileId: firstStr(image.fileId),
    isDicom: image.isDicom === true,
    link: text(image.signedUrl, image.url),
    fileType: text(image.fileType),
    caption: firstStr(image.caption),
    fileName: firstStr(image.fileName),
  };
}

function readRadiologyOrderRow(answer: unknown): RadiologyOrderRow {
  const order = fieldsOf(answer);
  const names = listOf(order.studies).map((study) => firstStr(fieldsOf(study).studyName, fieldsOf(study).name));
  return {
    id: firstStr(order.orderId, order.id) ?? '',
    title: firstStr(names, order.modality) ?? 'Radiology Order',
    centerName: firstStr(order.centerName),
    accessionNumber: firstStr(order.accessionNumber),
    status: firstStr(order.status) ?? 'pending',
  };
}

/** The imaging in a patient summary, as the server sent it. */
export function imagingOf(summary: unknown) {
  const { radiologyOrders, radiologyResults } = fieldsOf(summary);
  return {
    radiologyOrders: listOf(radiologyOrders).map(readRadiologyOrderRow),
    radiologyResults: listOf(radiologyResults).map(readRadiologyResult),
  };
}
