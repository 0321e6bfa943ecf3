/*
 * Asks how much of a payment comes out of today's drawer and where the rest comes from. The caller
 * keeps origen; repartoDelPago combines it with the total and the cash to give the mode, both
 * parts and the cap that are drawn here. Each edit returns a complete origen through onChange, and
 * the next render splits the payment again. The source of the other money is asked for only when
 * the outside part is above 0.
 */
import { aCentavos } from '../../../base/dinero.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import {
  FUENTES_OTRO_DINERO,
  type OrigenDinero,
  repartoDelPago,
} from '../../../reglas/caja/repartoDelPago.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useMarcarAlEntrar } from '../../componentes/comunes/useMarcarAlEntrar.ts';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { Chips, Opciones } from '../../componentes/controles/Opciones.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { usePesosDelTurno } from '../caja/usePesosDelTurno.ts';
import './OrigenDelDinero.css';

export interface PropiedadesDeOrigen {
  /** Lo que se va a pagar. */
  total: Pesos;
  /** El efectivo que debería haber ahora en el cajón. */
  enCaja: Pesos;
  origen: OrigenDinero;
  onChange: (origen: OrigenDinero) => void;
}

/** Cuánto de un pago sale del cajón de hoy y de dónde viene lo demás. */
export function OrigenDelDinero({ total, enCaja, origen, onChange }: PropiedadesDeOrigen) {
  const sumado = useStore((t) => t.turnoSumado);
  const enPesos = usePesosDelTurno();
  // The mode comes from the split and not straight from origen, so the option marked agrees with
  // the amounts shown below it.
  const { modo, desdeCaja, externo, tope } = repartoDelPago(origen, total, enCaja);
  const cambiar = (cambios: Partial<OrigenDinero>) => onChange({ ...origen, ...cambios });
  // Compared in cents, not in pesos. Equal amounts are enough: paying 100 with 100 in the drawer
  // leaves the first option available.
  const noAlcanza = aCentavos(total) > aCentavos(enCaja);
  // Ya dice de dónde suele salir: lo que se teclee toma su lugar.
  const marcarFuente = useMarcarAlEntrar({ value: origen.fuente });
  // Entering 'mixto' with nothing typed fills in the cap: with tope at 30 the field starts at
  // '30'. An amount already typed is kept, and it is still there after going through another mode
  // and back.
  const elegirModo = (elegido: OrigenDinero['modo']) =>
    cambiar({
      modo: elegido,
      delCaja: elegido === 'mixto' && !origen.delCaja ? String(tope) : origen.delCaja,
    });

  // Both returns use this heading. The one that waits for the sum has to come after the hooks
  // above, which must run on each render.
  const pregunta = <h4>¿Con qué dinero se paga?</h4>;
  // Con una cifra falsa parecería que no alcanza.
  if (!sumado)
    return (
      <section className="origen">
        {pregunta}
        <p>Sumando lo que hay en el cajón…</p>
      </section>
    );
  // 'externo' has no condition that disables it, so there is a way to pay even with an empty
  // drawer, when tope is 0 and 'mixto' is blocked. Paying 120 with 30 from the drawer leaves
  // externo at 90, which brings up the two-sided explanation and the source field. In the
  // placeholder, slice(1) removes the leading currency sign.
  return (
    <section className="origen">
      {pregunta}
      <Opciones
        repartidas
        nombre="¿Con qué dinero se paga?"
        elegida={modo}
        alElegir={elegirModo}
        opciones={[
          { id: 'caja', label: 'Todo del cajón de hoy', disabled: noAlcanza },
          { id: 'mixto', label: 'Parte del cajón, parte de otro dinero', disabled: tope === 0 },
          { id: 'externo', label: 'Nada del cajón' },
        ]}
      />
      {noAlcanza && (
        <p>
          En el cajón hay {enPesos(enCaja)} y estás pagando {formatearPesos(total)}: la diferencia tiene que
          venir de algún lado, y aquí se anota de dónde.
        </p>
      )}
      {modo === 'mixto' && (
        <Campo
          label="¿Cuánto sale del cajón?"
          hint={`Como mucho ${formatearPesos(tope)}. Lo que falte sale de otro dinero: ventas guardadas de días anteriores o algo prestado.`}
        >
          <CampoDinero
            max={tope}
            // Vacío es todo lo que se pueda.
            placeholder={formatearPesos(tope).slice(1)}
            value={origen.delCaja}
            onChange={(e) => cambiar({ delCaja: e.target.value })}
          />
        </Campo>
      )}
      {externo > 0 && (
        <>
          <p>
            {desdeCaja > 0 ? (
              <DeDosLados {...{ desdeCaja, externo }} />
            ) : (
              <SinTocarElCajon externo={externo} />
            )}
          </p>
          <Campo
            label="¿De dónde salió ese dinero?"
            hint="Queda escrito en el corte. Si lo puso una persona, con esto se sabe a quién reponerle."
          >
            <input
              className="input"
              placeholder="Ventas guardadas de días anteriores"
              value={origen.fuente}
              onChange={(e) => cambiar({ fuente: e.target.value })}
              {...marcarFuente}
            />
          </Campo>
          <Chips
            nombre="De dónde suele salir"
            opciones={FUENTES_OTRO_DINERO.map((fuente) => ({ id: fuente, titulo: fuente }))}
            elegida={origen.fuente}
            alElegir={(fuente) => cambiar({ fuente })}
          />
        </>
      )}
    </section>
  );
}

/**
 * For payments where both parts are above 0. The explicit blanks at line ends are needed because
 * JSX drops the space at a line break, which would join the words to the amounts.
 */
const DeDosLados = ({ desdeCaja, externo }: { desdeCaja: Pesos; externo: Pesos }) => (
  <>
    Del cajón de hoy salen <strong>{formatearPesos(desdeCaja)}</strong> y{' '}
    <strong>{formatearPesos(externo)}</strong> se pagan con dinero que no está aquí. Solo los{' '}
    {formatearPesos(desdeCaja)} bajan lo que debería haber en el cajón: el resto queda anotado, pero no cambia
    el corte.
  </>
);

/**
 * For payments where nothing comes from the drawer, so externo stands for the whole amount.
 */
const SinTocarElCajon = ({ externo }: { externo: Pesos }) => (
  <>
    Los <strong>{formatearPesos(externo)}</strong> se pagan completos sin tocar el cajón de hoy. Queda
    registrado que ya se pagó, pero el corte no cambia ni un peso.
  </>
);
