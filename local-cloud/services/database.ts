/*
 * Serves both kinds of database through one set of operations, since they share an id parameter
 * and a lifecycle. Only listing tells them apart, by workload.
 */
import { DatabaseClient } from 'src/sdk/database';
import { list, operationsOn } from '../resources/handlers';
import { errorResponse } from '../response';
import { sdkService } from '../sdkService';

const { get, act, remove } = operationsOn('vantorDatabaseId', 'VDW', 'VTP');

/**
 * A database that needs attention still counts as running: it can be stopped, restarted or
 * deleted, but not started.
 */
const running = ['AVAILABLE', 'AVAILABLE_NEEDS_ATTENTION'];

export const database = sdkService(DatabaseClient, {
  listVantorDatabases: (request, cloud) => {
    const workload = request.url.searchParams.get('dbWorkload');
    if (workload !== 'DW' && workload !== 'OLTP')
      throw errorResponse(400, 'InvalidParameter', 'Unknown dbWorkload');
    // DW lists the VDW kind and OLTP the VTP kind; the check above has excluded everything else.
    return list(workload === 'DW' ? 'VDW' : 'VTP')(request, cloud);
  },
  getVantorDatabase: get,
  startVantorDatabase: act({ from: ['STOPPED'], through: ['STARTING', 'AVAILABLE'] }),
  stopVantorDatabase: act({ from: running, through: ['STOPPING', 'STOPPED'] }),
  restartVantorDatabase: act({ from: running, through: ['RESTARTING', 'AVAILABLE'] }),
  deleteVantorDatabase: remove({ from: [...running, 'STOPPED'], through: ['TERMINATING', 'TERMINATED'] }),
});
