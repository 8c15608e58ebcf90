import { useEffect, useRef } from 'react';
import { UserInfoBasedLoggerClient } from 'src/telemetry';
import { toText } from 'src/telemetry/toText';

/** For customers with extra logging: what a screen opens with, and then each drawing with new inputs or state. */
export function useUpdateLog(name: string, inputs: object, state: object) {
  const drawn = useRef<{ inputs: object; state: object }>(undefined);
  useEffect(() => {
    const former = drawn.current;
    drawn.current = { inputs, state };
    const logger = UserInfoBasedLoggerClient.getInstance();
    if (former) logger.logUpdate(name, former.inputs, former.state, inputs, state);
    else logger.log(() => `${name} mounted with props : ${toText(inputs)}`);
  });
}
