/*
 * Takes an imaging report from draft through sign-off to amendment, and serves its pictures, its
 * PDF and the check of its token. A result and its order point at each other by id, and
 * changeReport writes the status to both, so that the order routes can rely on their copy.
 * Sign-off accepts a preliminary report only, completes the order, notifies its doctor and sets
 * the token that the PDF route asks for. Who counts as a radiologist is decided in one place, for
 * sign-off as well as for the lists.
 */
import { Envelope, Refusal, signedIn, type Area } from '../../api';
import { FACILITIES, nameOf, type Account } from '../../people';
import {
  imagingOrderOf,
  imagingResultOf,
  imagingResults,
  scanUrl,
  type ImagingResult,
} from '../../records/imagingOrders';
import { notify } from '../../records/notifications';
import { now } from '../../records/when';
import type { World } from '../../world';

/** The doctors who work at the imaging centre are its radiologists. */
const isRadiologist = ({ user }: Account) => user.role === 'doctor' && user.facilityId === FACILITIES.imaging.id;

/**
 * Covers all centres; the sign-off list narrows it down by the order's centre, while the readiness
 * count takes it whole.
 */
const preliminary = (world: World) =>
  imagingResults(world).filter(({ reportStatus }) => reportStatus === 'preliminary');

/** A report's status stands on its order too. */
function changeReport(world: World, result: ImagingResult, change: object, reportStatus: string): ImagingResult {
  // The resultId left on the order is how the next report for it finds this result. In both
  // objects reportStatus is written last, so a status in the request body has no effect.
  Object.assign(imagingOrderOf(world, result.orderId), { resultId: result.resultId, reportStatus });
  return Object.assign(result, change, { reportStatus });
}

export const reports: Area = {
  'POST /radiology/orders/:orderId/results': ({ param, body }, world) => {
    const { orderId, resultId, consultationId, patientId, studies } = imagingOrderOf(world, param('orderId'));
    // A further report for the same order changes the existing result rather than adding a second
    // one, and makes it preliminary again.
    if (resultId) return changeReport(world, imagingResultOf(world, resultId), body, 'preliminary');
    // An order may hold several studies: their names are joined, but the modality is that of the
    // first, or undefined if there is none. The body is merged over these defaults afterwards.
    const result: ImagingResult = {
      resultId: world.newId('rad-result'),
      orderId,
      consultationId,
      patientId,
      studyName: studies.map(({ name }) => name).join(', '),
      modality: studies[0]?.modality,
      criticality: 'routine',
      reportStatus: 'preliminary',
      images: [],
      createdAt: now(),
    };
    // Puts the newest first. The list holds this very object, so what changeReport does next shows
    // there as well.
    imagingResults(world).unshift(result);
    return changeReport(world, result, body, 'preliminary');
  },
  'GET /radiology/results/:resultId': ({ param }, world) => imagingResultOf(world, param('resultId')),
  'GET /radiology/results/:resultId/images': ({ param }, world) => ({
    images: imagingResultOf(world, param('resultId')).images,
  }),
  'POST /radiology/:centerId/results/:resultId/images': ({ param, body }, world) => {
    const result = imagingResultOf(world, param('resultId'));
    // What is uploaded isn't kept: a sketch stands in for it.
    const sketch = result.modality === 'mammography' ? 'breast' : 'chest';
    // Wrapping and flattening lets the body hold either one image or a list of them.
    const images = ([body.images].flat() as { name: string; type?: string }[]).map(({ name, type }) => {
      // A file without a type counts as DICOM, as does any whose type isn't an image.
      const isDicom = !type?.startsWith('image/');
      return { fileId: world.newId('scan'), isDicom, caption: name, url: scanUrl(sketch, isDicom ? 'dcm' : 'png') };
    });
    // The result gathers the images of all uploads, while the answer lists just the new ones.
    result.images.push(...images);
    return { images };
  },

  'GET /radiology/reporting/pending-signoff': (asked, world) => {
    const account = signedIn(asked);
    // The centre stands on the order, not on the result, so each draft's order is looked up, and
    // flatMap drops drafts from other centres by giving an empty list.
    const data = preliminary(world).flatMap((result) => {
      const { patientName, studies, radiologyCenterId } = imagingOrderOf(world, result.orderId);
      const item = { ...result, patientName, studies: studies.map(({ name }) => name), bodyPart: studies[0]?.bodyPart };
      return radiologyCenterId === account.user.facilityId ? [item] : [];
    });
    return new Envelope({ data, canFinalize: isRadiologist(account) });
  },
  'GET /radiology/:centerId/signoff-readiness': ({ param }, world) => {
    // Counts the imaging centre's radiologists whichever centre the path names; one is enough to
    // be ready.
    const { length } = world.accounts.filter(isRadiologist);
    return {
      applicable: param('centerId') === FACILITIES.imaging.id,
      ready: length > 0,
      designatedRadiologists: length,
      credentialedRadiologists: length,
      teleradiologists: 0,
      pendingPreliminary: preliminary(world).length,
    };
  },
  'GET /radiology/:centerId/teleradiology/radiologists': (_, { accounts }) =>
    accounts
      .filter(isRadiologist)
      .map((one) => ({ userId: one.user.userId, name: `Dr. ${nameOf(one)}`, local: true, credentialVerified: true })),
  'POST /radiology/:centerId/teleradiology/assign': ({ body }, world) =>
    Object.assign(imagingOrderOf(world, body.orderId), { assignedTo: body.assignedTo }),

  'POST /radiology/results/:resultId/finalize': (asked, world) => {
    const account = signedIn(asked);
    const result = imagingResultOf(world, asked.param('resultId'));
    // A super_admin may sign off too, though isRadiologist is false for that role.
    if (!isRadiologist(account) && account.user.role !== 'super_admin') {
      throw new Refusal(403, 'Only a designated radiologist may release this report', 'FORBIDDEN');
    }
    // Refuses amended reports as well as final ones, before the order is touched or anyone is
    // notified.
    if (result.reportStatus !== 'preliminary') throw new Refusal(409, 'This report has been signed off already');
    const order = Object.assign(imagingOrderOf(world, result.orderId), { status: 'completed' });
    notify(world, order.doctorId ?? '', {
      type: 'radiology_result_ready',
      title: 'Imaging report ready',
      body: `${order.patientName}: ${result.studyName}`,
      data: { consultationId: order.consultationId, url: '/consultations' },
    });
    // The token follows the body, so the client can't choose it. An amendment later replaces it
    // with a new one, after which the verify route no longer matches the old.
    return changeReport(world, result, { ...asked.body, qrToken: `qr-${result.resultId}` }, 'final');
  },
  'POST /radiology/results/:resultId/amend': ({ param, body }, world) =>
    changeReport(world, imagingResultOf(world, param('resultId')), { ...body, qrToken: world.newId('qr') }, 'amended'),
  'PATCH /radiology/results/:resultId/score': ({ param, body }, world) =>
    Object.assign(imagingResultOf(world, param('resultId')), {
      standardizedScore: body.score,
      standardizedScoreSystem: body.scoreSystem,
    }),
  'POST /radiology/results/:resultId/critical-notify': ({ param, body }, world) => {
    // A report may still lack an impression; the message then has an empty body.
    const { impression = '', consultationId } = imagingResultOf(world, param('resultId'));
    notify(world, String(body.recipientUserId), {
      type: 'critical_result_escalation',
      title: 'Critical finding',
      body: impression,
      data: { consultationId },
    });
    return { notified: true };
  },

  'GET /radiology/results/:resultId/pdf': ({ param }, world) => {
    const { qrToken, impression } = imagingResultOf(world, param('resultId'));
    // Finalizing and amending set the token, so a plain draft stops here.
    if (!qrToken) throw new Refusal(409, 'Report must be finalized before PDF export');
    // Brackets and backslashes would end or escape the PDF's text string, and btoa throws on
    // characters beyond Latin-1, so both are dropped: "Mass (3 cm)" becomes "Mass 3 cm". What
    // stays is one byte per character, which keeps the stream length that pdfOf computes from
    // line.length right.
    const pdfBase64 = btoa(pdfOf((impression ?? '').replace(/[^\w .,-]/g, '')));
    return { qrToken, pdfBase64, verificationUrl: `https://quenmara.example/verify/radiology/${qrToken}` };
  },
  'GET /radiology/verify/:token': ({ param }, world) => ({
    verified: imagingResults(world).some(({ qrToken }) => qrToken === param('token')),
    centerName: FACILITIES.imaging.name,
  }),
};

/** One page with one line. */
const pdfOf = (line: string) => `%PDF-1.1
1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj
2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>>>>>>>endobj
4 0 obj<</Length ${line.length + 32}>>stream
BT /F 12 Tf 50 790 Td (${line}) Tj ET
endstream endobj
trailer<</Root 1 0 R>>`;
