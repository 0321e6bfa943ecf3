/*
 * Defines the questions for closing the drawer: count the money, reconcile it and decide on the
 * PDF. Each step says when it applies and when it is complete, and its field writes the answers
 * through `set`. The amounts on screen come already derived in `d`, so nothing is calculated again
 * here beyond the sign of the difference.
 */
import { formatearPesos, SUMANDO } from '../../base/formatos.ts';
import { useCajonAutomatico } from '../../ui/compartido/caja/useCajonParaContar.ts';
import { ContarBilletes } from '../../ui/compartido/guiado/campos/ContarBilletes.tsx';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import type { CorteDerivado, DatosCorte } from './datos.ts';

type Paso = PropiedadesDePaso<DatosCorte, CorteDerivado>;

/**
 * Least length of the explanation, measured after trimming the blanks at both ends.
 */
const MOTIVO_MAS_CORTO = 3;

function PasoArqueo({ datos, set, ctx }: Paso) {
  useCajonAutomatico(true);
  return <ContarBilletes datos={datos} set={set} ctx={ctx} />;
}

const PasoConciliacion = ({ datos, set, d }: Paso) => {
  const { diferencia } = d;
  // Leaves before showing any amount: with the shift half summed, both the expected cash and the
  // difference would be wrong.
  if (!d.sumado) return <AvisoDePaso>{SUMANDO}</AvisoDePaso>;
  // Only the sign decides the wording. With −20 the row says "Falta" and $20.00, as the amount is
  // shown without its sign. Zero is looked at separately, because it is neither missing nor left
  // over and asks for no explanation.
  const falta = diferencia < 0;
  return (
    <>
      <BloqueDatos>
        <RenglonDato etiqueta="Debería haber" valor={formatearPesos(d.esperado)} />
        <RenglonDato etiqueta="Contaste" valor={formatearPesos(d.contado)} />
        <RenglonDato
          etiqueta={diferencia === 0 ? 'Diferencia' : falta ? 'Falta' : 'Sobra'}
          valor={formatearPesos(Math.abs(diferencia))}
          tono={diferencia === 0 ? 'ok' : falta ? 'bad' : 'warn'}
        />
      </BloqueDatos>
      {d.movioseDurante && (
        <AvisoDePaso>
          Entró o salió dinero del cajón mientras contabas, así que lo que debería haber cambió. Si acabas de
          cobrar algo, vuelve al paso anterior y añade ese dinero al conteo antes de cerrar.
        </AvisoDePaso>
      )}
      {diferencia !== 0 && (
        <>
          <AvisoDePaso>
            El corte se guarda con esta diferencia y no se puede reescribir después. Lo que escribas aquí es
            lo que vas a leer dentro de tres meses cuando alguien pregunte qué pasó ese día.
          </AvisoDePaso>
          <CampoTexto
            foco
            datos={datos}
            set={set}
            clave="motivo"
            etiqueta={falta ? '¿Por qué falta?' : '¿Por qué sobra?'}
            pista="Se guarda con el conteo. Ej.: pagué al de los refrescos y no lo apunté."
            placeholder="En una frase"
          />
        </>
      )}
    </>
  );
};

/**
 * The ids are the very values of `pdf` in DatosCorte; `derivarCorte` takes 'si' as the request for
 * the file.
 */
const PasoPDF = ({ datos, set }: Paso) => (
  <ElegirUna
    columnas={2}
    opciones={[
      { id: 'si', titulo: 'Sí, guárdalo', detalle: 'Abre el diálogo para elegir carpeta' },
      { id: 'no', titulo: 'No hace falta', detalle: 'El corte queda guardado igual' },
    ]}
    valor={datos.pdf}
    onElegir={(pdf) => set({ pdf })}
  />
);

/**
 * Counting goes first because the reconciliation compares against that count. Steps that do not
 * apply are left out, so a closing may have only the first one.
 */
export const PASOS_CORTE: readonly PasoFlujo<DatosCorte, CorteDerivado>[] = [
  {
    id: 'conteo',
    titulo: 'Cuenta el dinero del cajón',
    ayuda: 'Apila los billetes iguales y escribe cuántos hay de cada uno. Yo sumo.',
    aplica: () => true,
    // Typing a zero is enough: an empty drawer is a valid count, while an untouched form is not.
    completo: (_, d) => d.conto,
    Campo: PasoArqueo,
  },
  {
    id: 'conciliacion',
    titulo: 'Vamos a cuadrar el cajón',
    ayuda: 'Esto es lo que debería haber y esto es lo que contaste.',
    // In a blind count this whole step is skipped, and with it the place to write a reason.
    aplica: (_, d) => !d.ciego,
    // Needs the shift summed, even when the difference happens to be 0. After that, an exact count
    // passes without words, while a shortage of 20 passes with 'Pagué el hielo' but not with 'no'.
    completo: (_, d) => d.sumado && (d.diferencia === 0 || d.motivo.length >= MOTIVO_MAS_CORTO),
    Campo: PasoConciliacion,
  },
  {
    id: 'pdf',
    titulo: '¿Quieres generar el PDF del resumen del turno ahora?',
    ayuda: 'Se guarda donde tú digas. También puedes sacarlo después desde Reportes.',
    // Where exporting is not possible the question is not asked; `pdf` then stays empty and the
    // closing goes on without a file.
    aplica: (_, __, ctx) => ctx.puedeExportar,
    // Either answer will do, but there must be one: nothing is chosen beforehand.
    completo: (datos) => datos.pdf !== '',
    Campo: PasoPDF,
  },
];
