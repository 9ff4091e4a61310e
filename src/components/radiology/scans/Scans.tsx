import { useState } from 'react';

import { openImage } from '@/components/consult/imaging/openImage';
import type { RadiologyImage } from '@/components/consult/imaging/radiologyResult';
import { isSafeExternalHttpUrl } from '@/core/rules/links';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Picture } from '@/ui/Picture';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';

import type { OrderDesk } from '../order/useOrderDesk';
import { useRadiologyRights } from '../order/useRadiologyRights';
import type { Report } from '../reports/useReport';
import { ScanViewer } from './ScanViewer';
import { uploadScans, type ScanSource } from './uploadScans';

const SIDE = 82;

/** A report's scans. An upload can take long, and holds nothing else on the screen up. */
export function Scans({ desk: { order, centerId }, report }: { desk: OrderDesk; report: Report }) {
  const may = useRadiologyRights();
  const { run, busy } = useAction({ thing: `scans of ${order.resultId}` });
  const [viewed, setViewed] = useState<number>();
  const { images } = report;

  const upload = (source: ScanSource) => () =>
    run('upload', () => uploadScans(source, centerId, order.resultId), {
      check: () => !centerId && 'Save the preliminary report first so a result ID exists for image upload.',
      ok: (count) => (count === undefined ? null : `${count} scan file(s) uploaded`),
      fail: 'Could not upload scan images',
      refresh: report.reload,
    });
  const view = (image: RadiologyImage, place: number) => {
    if (image.link && !image.isDicom) setViewed(place);
    else if (isSafeExternalHttpUrl(image.link)) void openImage(image);
  };

  return (
    <>
      {may('examine') && (
        <SmallButtons
          variant="outline"
          disabled={busy()}
          buttons={[
            { label: busy() ? 'Uploading…' : '📷 Camera', onPress: upload('camera') },
            { label: '🖼️ Gallery', onPress: upload('library') },
            { label: '📁 DICOM / File', onPress: upload('file') },
          ]}
        />
      )}
      {report.hasImages && images.length === 0 && <Caption text="No scan images uploaded yet." />}
      {images.length > 0 && (
        <Row wrap>
          {images.map((image, place) => (
            <PressScale
              key={image.fileId ?? place}
              aria-label={`Open scan ${place + 1}${image.isDicom ? ', DICOM' : ''}`}
              onPress={() => view(image, place)}
            >
              <Tile image={image} />
            </PressScale>
          ))}
        </Row>
      )}
      {viewed !== undefined && (
        <ScanViewer images={images} place={viewed} onMove={setViewed} onClose={() => setViewed(undefined)} />
      )}
    </>
  );
}

const Tile = ({ image: { link, isDicom, caption = 'Scan' } }: { image: RadiologyImage }) =>
  link && !isDicom ? (
    <Picture uri={link} label={caption} shape="square" height={SIDE} />
  ) : (
    <Card sunken padded={false} radius={12} style={{ width: SIDE, height: SIDE, justifyContent: 'center' }}>
      <Caption center text={isDicom ? 'DICOM' : 'Scan'} />
    </Card>
  );
