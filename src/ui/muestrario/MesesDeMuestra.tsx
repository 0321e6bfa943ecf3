/*
 * Shows the month calendar in two uses: choosing one continuous range, and switching loose days on
 * and off. Each keeps its own selection, but both share the month on display, so turning the page
 * in one turns it in the other.
 */
import { useState } from 'react';
import { aMedianoche, sumarDias } from '../../base/fechas.ts';
import { type Tramo, tocarDia } from '../../reglas/periodo/calendario.ts';
import { Mes } from '../compartido/periodo/Mes.tsx';
import { Panel } from '../componentes/datos/Panel.tsx';

export function MesesDeMuestra() {
  // Midnight, so comparing it with a calendar day leaves the hour out.
  const hoy = aMedianoche(new Date());
  const [mes, setMes] = useState(hoy);
  // Both ends count as chosen: if today is the 20th, the range starts as the 11th to the 18th,
  // eight days.
  const [tramo, setTramo] = useState<Tramo>(() => [sumarDias(hoy, -9), sumarDias(hoy, -2)]);
  const [sueltos, setSueltos] = useState<ReadonlySet<string>>(new Set());
  const alternar = (clave: string) =>
    setSueltos((antes) => {
      // Copied because React skips the redraw when it gets the same Set back.
      const ahora = new Set(antes);
      // delete returns false when the key was not there, and only then is it added.
      if (!ahora.delete(clave)) ahora.add(clave);
      return ahora;
    });
  return (
    <div className="pz-columnas">
      <Panel titulo="Un tramo" nota="Con la columna de la semana completa.">
        <Mes
          mes={mes}
          alCambiarMes={setMes}
          corrido
          estadoDe={(dia) => ({
            elegido: dia >= tramo[0] && dia <= tramo[1],
            extremo: tramo.some((extremo) => +extremo === +dia),
            disabled: dia > hoy,
          })}
          alElegir={(dia) => setTramo(tocarDia(tramo, dia))}
          alElegirSemana={(lunes, domingo) => setTramo([lunes, domingo])}
        />
      </Panel>
      <Panel titulo="Días sueltos" nota="Un punto dice que ese día ya tiene algo.">
        <Mes
          mes={mes}
          alCambiarMes={setMes}
          ultimo={hoy}
          estadoDe={(dia, clave) => ({ elegido: sueltos.has(clave), apuntado: dia.getDate() % 5 === 0 })}
          alElegir={(_, clave) => alternar(clave)}
        />
      </Panel>
    </div>
  );
}
