import type { Page } from '@playwright/test';
import { toSVG } from 'bwip-js/node';

type CodeKind = 'qrcode' | 'datamatrix' | 'code128' | 'code39' | 'ean13' | 'ean8' | 'upca' | 'upce';

/** Gives the browser a camera that looks at a white sheet. Called before the app is loaded. */
export async function plugInCamera(page: Page): Promise<void> {
  await page.context().grantPermissions(['camera']);
  // As text: a function would travel with the helpers that the compiler puts into it.
  await page.addInitScript(`
    navigator.mediaDevices.enumerateDevices = async () => [{ kind: 'videoinput', deviceId: 'sheet', label: 'Back camera' }];
    navigator.mediaDevices.getUserMedia = async () => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 480 });
      const pen = canvas.getContext('2d');
      (function draw() {
        pen.fillStyle = 'white';
        pen.fillRect(0, 0, 640, 480);
        const code = window.shownCode;
        const scale = code && Math.min(520 / code.width, 360 / code.height);
        if (code) pen.drawImage(code, 60, 60, code.width * scale, code.height * scale);
        requestAnimationFrame(draw);
      })();
      return canvas.captureStream(10);
    };
  `);
}

/** Holds a real code in front of it, for the real decoder to read, until another is shown or it is taken away. */
export async function showCode(page: Page, text: string, bcid: CodeKind = 'qrcode'): Promise<void> {
  await page.evaluate(async (svg) => {
    const code = new Image();
    code.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
    await code.decode();
    Object.assign(window, { shownCode: code });
  }, toSVG({ bcid, text }));
}

export const takeCodeAway = (page: Page): Promise<void> =>
  page.evaluate(() => void Object.assign(window, { shownCode: undefined }));
