import http from 'node:http';

import { SCAN_URL } from './records/imagingOrders';
import type { StandIn } from './standIn';

/** The app opens web addresses only, so the picture that the records hold inline is handed out under one. */
const SCAN_PATH = '/files/scan.png';
const SCAN = Buffer.from(SCAN_URL.slice(SCAN_URL.indexOf(',') + 1), 'base64');

/** Puts the stand-in on a port of this machine. */
export const listen = (standIn: StandIn, port: number): Promise<http.Server> =>
  new Promise((done, fail) => {
    const server = http.createServer(async (request, response) => {
      if (request.url === SCAN_PATH) return void response.writeHead(200, { 'Content-Type': 'image/png' }).end(SCAN);
      const chunks: Buffer[] = [];
      request.on('data', (chunk: Buffer) => chunks.push(chunk));
      // A request that breaks off has no end, and so no answer.
      await new Promise((ended) => request.on('end', ended));
      const answer = await standIn.respond({
        method: request.method ?? 'GET',
        url: request.url ?? '/',
        headers: request.headers as Record<string, string>,
        body: Buffer.concat(chunks).toString(),
      });
      for (const fault of standIn.faults.splice(0)) console.error(`Stand-in: ${fault}`);
      if (!answer) return void request.destroy();
      const body = answer.body.replaceAll(SCAN_URL, `http://${request.headers.host}${SCAN_PATH}`);
      response.writeHead(answer.status, answer.headers).end(body);
    });
    server.on('error', fail).listen(port, () => done(server));
  });
