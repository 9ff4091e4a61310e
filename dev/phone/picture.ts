/** Draws the screen, and beside it the whole of what scrolls on it. Images and drawings are grey patches. */
import { writeFileSync } from 'node:fs';

import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas';

import { axisOf, type Box, DOWN, innerOf, isField, isText, rangeOf } from './boxes';
import type { Phone } from './device';
import { setText } from './text';
import { isClipping, viewsIn } from './views';

/** The content is drawn in columns: one long strip couldn't be read. */
const COLUMN = 1500;
const MOST_COLUMNS = 4;
const GAP = 16;

/** Gives how many points of the content had no room. */
export function savePicture({ device, renderer, keyboard }: Phone, file: string): number {
  const [scroller] = renderer.shown
    .filter((box) => axisOf(box) === DOWN && rangeOf(box) > 0)
    .sort((one, other) => other.width * other.height - one.width * one.height);
  const content = scroller?.children[0];
  const { width, height } = content ?? { width: 0, height: 0 };
  const columns = Math.min(Math.ceil(height / COLUMN), MOST_COLUMNS);
  const canvas = createCanvas(
    Math.ceil(device.width + columns * (width + GAP)),
    Math.ceil(Math.max(device.height, Math.min(height, COLUMN))),
  );
  const pen = canvas.getContext('2d');
  const fill = (color: string, x: number, y: number, across: number, down: number) => {
    pen.fillStyle = color;
    pen.fillRect(x, y, across, down);
  };
  fill('#888', 0, 0, canvas.width, canvas.height);

  fill('#fff', 0, 0, device.width, device.height);
  for (const window of renderer.windows) draw(pen, window, device.fontScale);
  fill('#f003', 0, 0, device.width, device.statusBar);
  fill('#f003', 0, device.height - device.navigationBar, device.width, device.navigationBar);
  fill('#333c', 0, device.height - keyboard, device.width, keyboard);

  for (let column = 0; content && column < columns; column++) {
    pen.save();
    pen.translate(device.width + GAP + column * (width + GAP) - content.x, -column * COLUMN - content.y);
    outline(pen, content);
    pen.clip();
    fill(groundOf(scroller), content.x, content.y, width, height);
    draw(pen, content, device.fontScale);
    pen.restore();
  }
  writeFileSync(file, canvas.toBuffer('image/png'));
  return Math.max(0, Math.round(height - columns * COLUMN));
}

/** React Native sends a colour as one number: alpha, red, green, blue. */
const colorOf = (argb: unknown): string =>
  typeof argb === 'number'
    ? `rgba(${(argb >> 16) & 255}, ${(argb >> 8) & 255}, ${argb & 255}, ${(argb >>> 24) / 255})`
    : '';

const groundOf = (box?: Box): string =>
  box ? colorOf(box.node.props.backgroundColor) || groundOf(box.parent) : '#fff';

function outline(pen: SKRSContext2D, { node: { props }, x, y, width, height }: Box): void {
  const radii = ['TopLeft', 'TopRight', 'BottomRight', 'BottomLeft'].map((corner) =>
    Math.min(Number(props[`border${corner}Radius`] ?? props.borderRadius) || 0, width / 2, height / 2),
  );
  pen.beginPath();
  pen.roundRect(x, y, width, height, radii);
}

function draw(pen: SKRSContext2D, box: Box, fontScale: number): void {
  const { type, props } = box.node;
  pen.save();
  pen.globalAlpha *= props.opacity ?? 1;
  outline(pen, box);
  const color = type.endsWith('Gradient') ? props.colors?.[0] : props.backgroundColor;
  const ground = /Image|RNSVG|Camera/.test(type) ? '#8883' : colorOf(color);
  if (ground) {
    pen.fillStyle = ground;
    pen.fill();
  }
  if (props.borderWidth && props.borderColor) {
    pen.strokeStyle = colorOf(props.borderColor);
    pen.lineWidth = props.borderWidth;
    pen.stroke();
  }
  if (isClipping(box)) pen.clip();
  if (isText(box) || isField(box)) write(pen, box, fontScale);
  for (const view of viewsIn(box)) draw(pen, view, fontScale);
  pen.restore();
}

function write(pen: SKRSContext2D, box: Box, fontScale: number): void {
  const { textAlign, textAlignVertical } = box.node.props;
  const room = innerOf(box);
  const { lines, height } = setText(box.node, fontScale, room);
  const indent = textAlign === 'center' ? 0.5 : textAlign === 'right' ? 1 : 0;
  let top = room.y + (isField(box) && textAlignVertical !== 'top' ? (room.height - height) / 2 : 0);
  pen.textBaseline = 'middle';
  for (const line of lines) {
    const start = room.x + (room.width - line.width) * indent;
    for (const { text, left, style } of line.pieces) {
      pen.font = style.font;
      pen.letterSpacing = `${style.letterSpacing}px`;
      pen.fillStyle = colorOf(style.color) || '#000';
      pen.fillText(text, start + left, top + line.height / 2);
    }
    top += line.height;
  }
}
