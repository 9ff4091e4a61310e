import http from 'node:http';

import type { StandIn } from './standIn';

/** Puts the stand-in on a port of this machine. */
export const listen = (standIn: StandIn, port: number): Promise<http.Server> =>
  new Promise((done, fail) => {
    const server = http.createServer(async (request, response) => {
      const chunks: Buffer[] = [];
      request.on('data', (chunk: Buffer) => chunks.push(chunk));
      // A request that breaks off has no end, and so no answer.
      await new Promise((ended) => request.on('end', ended));
      const answer = await standIn.respond({
        method: request.method ?? 'GET',
        url: `http://${request.headers.host}${request.url}`,
        headers: request.headers as Record<string, string>,
        body: Buffer.concat(chunks).toString(),
      });
      for (const fault of standIn.faults.splice(0)) console.error(`Stand-in: ${fault}`);
      if (!answer) return void request.destroy();
      response.writeHead(answer.status, answer.headers).end(answer.body);
    });
    server.on('error', fail).listen(port, () => done(server));
  });
