/*
 * Turns the summary of a sales period into four figures: income, recovered cost, collected profit
 * and pending credit. The income figure carries a bar split into parts, and the other figures can
 * show a dot that ties them to their part through the same data-parte value. Discreet mode is read
 * once from the store and covers cost and profit, and also removes the bar, whose proportions
 * would give them away. Income and pending credit stay readable.
 */
import type { CSSProperties, ReactNode } from 'react';
import { formatearPesos, OCULTO } from '../../../../base/formatos.ts';
import { type ParteDelIngreso, partesDelIngreso, porcentajeDe } from '../../../../reglas/cifras/vendido.ts';
import {
  type EfectoDevoluciones,
  textoYaConDevoluciones,
} from '../../../../reglas/clientes/efectoDevoluciones.ts';
import type { ResumenVendido } from '../../../../reglas/ventas/resumenVendido.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { tonoDeGanancia } from '../../../compartido/dinero/tonoDeGanancia.ts';
import { DatoDeResumen } from '../../../componentes/datos/Datos.tsx';
import type { TonoDeCifra } from '../../../componentes/dinero/Cifra.tsx';
import { IconBook, IconCart, IconChart, type Icono, IconTag } from '../../../componentes/iconos/iconos.ts';

interface PropiedadesDeDatoReporte {
  icono: Icono;
  titulo: string;
  /**
   * Arrives already formatted, since the component either prints it as it is or swaps it for
   * OCULTO.
   */
  valor: string;
  tono?: TonoDeCifra;
  /**
   * Covers more than the amount: the tone, the dot and the note go too, because a colour or a
   * percentage would hint at the hidden figure.
   */
  tapado?: boolean;
  /** Sin ella no hay punto: esa parte no está en la barra. */
  parte?: ParteDelIngreso['id'] | undefined;
  nota: ReactNode;
}

/** El punto es del color de su parte en la barra del ingreso. */
const DatoReporte = ({
  icono: Dibujo,
  titulo,
  valor,
  tono,
  tapado,
  parte,
  nota,
}: PropiedadesDeDatoReporte) => (
  <DatoDeResumen
    icono={<Dibujo />}
    titulo={
      <>
        {titulo}
        {!tapado && parte && <i className="rp-parte" data-parte={parte} />}
      </>
    }
    valor={tapado ? OCULTO : valor}
    tono={tapado ? undefined : tono}
  >
    {!tapado && nota}
  </DatoDeResumen>
);

interface PropiedadesDeCifras {
  resumen: ResumenVendido;
  dev: EfectoDevoluciones;
  /** Cuántos tickets y de cuándo. */
  nota: string;
  /**
   * An amount already formatted but not yet masked; oculta is applied to it here, when the notes
   * are put together.
   */
  apuntado: string;
}

/** En qué se convirtió lo que cobraron los tickets. */
export function CifrasDeLoVendido({ resumen, dev, nota, apuntado }: PropiedadesDeCifras) {
  const { discreto, oculta } = useStore((t) => ({ discreto: t.discreto, oculta: t.oculta }));
  const { ingreso, redondeo, enEspera, costoRecuperado, gananciaRealizada, diasApuntados } = resumen;
  // One day gives "el día apuntado" and 3 give "los 3 días apuntados". With 0 the phrase is built
  // but not used, as its note is dropped below.
  const dias = diasApuntados === 1 ? 'el día apuntado' : `los ${diasApuntados} días apuntados`;
  // Conditions that fail leave false in the list and the filter removes them before joining, so no
  // stray separator appears. With credit pending, no rounding and one noted day, the line holds
  // the uncollected amount and the uncounted day, plus the returns text if there is one.
  const notas = [
    enEspera > 0 ? `${formatearPesos(enEspera)} todavía no se cobra` : 'Lo que cobraste al cliente',
    textoYaConDevoluciones(dev),
    redondeo > 0 && `incluye ${formatearPesos(redondeo)} de redondeo al peso`,
    diasApuntados > 0 && `sin contar ${dias} en Ponte al corriente (${oculta(apuntado)})`,
  ];
  return (
    <div className="rp-vendido-cifras">
      <DatoDeResumen icono={<IconCart />} titulo="Ingreso por lo vendido" valor={formatearPesos(ingreso)}>
        {!discreto && ingreso > 0 && <BarraDelIngreso resumen={resumen} />}
        {notas.filter(Boolean).join(' · ')}
      </DatoDeResumen>
      <DatoReporte
        icono={IconTag}
        titulo="Costo recuperado"
        valor={formatearPesos(costoRecuperado)}
        tapado={discreto}
        parte="costo"
        nota={`${porcentajeDe(costoRecuperado, ingreso)}% del ingreso · lo que te costó con el proveedor`}
      />
      <DatoReporte
        icono={IconChart}
        titulo="Ganancia cobrada"
        valor={formatearPesos(gananciaRealizada)}
        tono={tonoDeGanancia(gananciaRealizada, discreto)}
        tapado={discreto}
        parte="ganancia"
        nota={`${porcentajeDe(gananciaRealizada, ingreso)}% del ingreso · ya entró al cajón`}
      />
      <DatoReporte
        icono={IconBook}
        titulo="Fiado pendiente"
        valor={formatearPesos(enEspera)}
        tono={enEspera !== 0 ? 'warn' : undefined}
        parte={enEspera !== 0 ? 'fiado' : undefined}
        nota={nota}
      />
    </div>
  );
}

/**
 * The segments are empty elements that receive their raw amount as --monto, so the proportions are
 * left to the stylesheet. The caller draws the bar only when income is above zero and discreet
 * mode is off.
 */
function BarraDelIngreso({ resumen }: { resumen: ResumenVendido }) {
  const partes = partesDelIngreso(resumen);
  // Spoken version of the bar, since the segments hold no text: each part's name and its share of
  // the income, such as "name 60%, name 40%".
  const leida = partes
    .map(({ nombre, monto }) => `${nombre} ${porcentajeDe(monto, resumen.ingreso)}%`)
    .join(', ');
  return (
    <span className="rp-barra" role="img" aria-label={leida}>
      {partes.map(({ id, monto }) => (
        <i key={id} data-parte={id} style={{ '--monto': monto } as CSSProperties} />
      ))}
    </span>
  );
}
