import type { IncomingMessage, ServerResponse } from 'node:http';
import { throughGateway } from './gateway';
import { newCloud } from './services';

const cloud = newCloud();

type Respond = (request: IncomingMessage, response: ServerResponse, next: unknown) => void;

/** Lets the development server answer for the cloud as well. */
export const withCloud =
  (respond: Respond): Respond =>
  (request, response, next) => {
    if (!throughGateway(cloud, request, response)) respond(request, response, next);
  };
