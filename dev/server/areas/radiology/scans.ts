import { found, StoredFile, type Area } from '../../api';
import { dicomOf, pngOf } from './imageFormats';
import { SIDE, sketchOf } from './sketches';

const pixelsOf = (name: string) => found(sketchOf(name), 'Scan');

/** A scan's link is its own permission, as a signed one is: whoever has it needs no token. */
export const scans: Area = {
  'GET /files/scans/:name.png': ({ param }) => new StoredFile('image/png', pngOf(pixelsOf(param('name')), SIDE)),
  'GET /files/scans/:name.dcm': ({ param }) =>
    new StoredFile('application/dicom', dicomOf(pixelsOf(param('name')), SIDE)),
};
